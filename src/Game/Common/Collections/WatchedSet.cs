using Engine.Streams;
using R3;

namespace Talvik.Common.Collections;

/// <summary>A set that remembers in which order its members joined, and tells whoever watches of every change.</summary>
public sealed class WatchedSet<T> where T : notnull
{
    private readonly OrderedDictionary<T, bool> _members = [];
    private readonly CurrentValue<T[]> _values = new([]);
    private readonly Event<T> _added = new();

    /// <summary>A copy made at the last change, safe to walk through while members come and go.</summary>
    public T[] Values => _values.Value;

    /// <summary>The members now, and again after every change.</summary>
    public Observable<T[]> ObserveValues => _values;

    /// <summary>Everybody who joins from now on.</summary>
    public Observable<T> ObserveAdded => _added;

    /// <returns>False if it was in the set already.</returns>
    public bool Add(T member)
    {
        if (!_members.TryAdd(member, true)) return false;
        _values.Value = [.. _members.Keys];
        _added.Publish(member);
        return true;
    }

    /// <returns>False if it was not in the set.</returns>
    public bool Remove(T member)
    {
        if (!_members.Remove(member)) return false;
        _values.Value = [.. _members.Keys];
        return true;
    }
}
