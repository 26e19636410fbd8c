using Engine.Content;

namespace Talvik.Common.Data;

/// <summary>A collection of the game's definitions, as one asset.</summary>
public abstract class Database : Asset;

/// <summary>A list of definitions in their authored order.</summary>
public abstract class Database<T> : Database
{
    /// <summary>The database's entries, in order.</summary>
    [Authored] private protected List<T> _contents = [];

    /// <summary>The list itself: a change made through it changes the data base.</summary>
    public virtual List<T> GetAllContents() => _contents;
}

/// <summary>A list of definitions that are found by a key which each carries.</summary>
public abstract class Database<TKey, TValue> : Database<TValue>
{
    public abstract TKey GetKey(TValue value);

    /// <summary>The first with this key.</summary>
    public TValue? GetValue(TKey key)
    {
        foreach (var value in _contents)
            if (EqualityComparer<TKey>.Default.Equals(GetKey(value), key)) return value;
        return default;
    }
}
