using Engine.Loop;

namespace Talvik.Common.Collections;

/// <summary>Draws values by chance, each as often as its weight says. A value with a limit leaves when it is used up.</summary>
public sealed class WeightedRandom<T> where T : notnull
{
    private readonly OrderedDictionary<T, Entry> _entries = [];

    public float TotalWeight { get; private set; }

    /// <summary>A live view, in the order of adding.</summary>
    public IReadOnlyList<T> Keys => _entries.Keys;

    /// <summary>Whether a draw can succeed.</summary>
    public bool IsValid() => TotalWeight > 0;

    /// <summary>Takes the place of the value's earlier entry. One that could never be drawn is removed instead.</summary>
    /// <param name="limit">How many more times it may be drawn; none for ever.</param>
    public void AddValue(T value, float weight, int? limit = null)
    {
        if (weight <= 0 || limit <= 0)
        {
            RemoveValue(value);
            return;
        }
        _entries[value] = new Entry { Weight = weight, Limit = limit };
        Recompute();
    }

    public void RemoveValue(T value)
    {
        if (_entries.Remove(value)) Recompute();
    }

    public void Clear()
    {
        _entries.Clear();
        Recompute();
    }

    public T GetRandomValue() => Draw(without: -1);

    /// <summary>Draws another value than this one, as long as there are others.</summary>
    public T GetRandomValueOtherThan(T avoided) => Draw(without: _entries.Count > 1 ? _entries.IndexOf(avoided) : -1);

    /// <summary>Counts a use of the value that came about without a draw.</summary>
    public void DecrementLimit(T value)
    {
        if (!_entries.TryGetValue(value, out var entry) || entry.Limit == null) return;
        entry.Limit--;
        if (entry.Limit <= 0) RemoveValue(value);
    }

    /// <param name="without">The place of an entry that is passed over.</param>
    private T Draw(int without)
    {
        if (!IsValid()) throw new InvalidOperationException("No valid values");
        float place = GameRandom.Between(0, TotalWeight - (without < 0 ? 0 : _entries.GetAt(without).Value.Weight));
        int drawn = -1;
        for (int i = 0; i < _entries.Count && (drawn < 0 || place > 0); i++)
        {
            if (i == without) continue;
            drawn = i; // the last one stays if rounding leaves a rest at the very top
            place -= _entries.GetAt(i).Value.Weight;
        }
        var value = _entries.GetAt(drawn).Key;
        DecrementLimit(value);
        return value;
    }

    private void Recompute()
    {
        TotalWeight = 0;
        for (int i = 0; i < _entries.Count; i++) TotalWeight += _entries.GetAt(i).Value.Weight;
    }

    public sealed class Entry
    {
        public float Weight { get; internal set; }
        public int? Limit { get; internal set; }
    }
}
