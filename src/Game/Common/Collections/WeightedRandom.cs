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

    public T GetRandomValue()
    {
        if (!IsValid()) throw new InvalidOperationException("No valid values");
        var value = Pick(GameRandom.Between(0, TotalWeight));
        DecrementLimit(value);
        return value;
    }

    /// <summary>Draws another value than this one, as long as there are others.</summary>
    public T GetRandomValueOtherThan(T avoided)
    {
        int place = _entries.IndexOf(avoided);
        if (place < 0 || _entries.Count < 2) return GetRandomValue();
        var entry = _entries.GetAt(place).Value;
        RemoveValue(avoided);
        var value = GetRandomValue();
        _entries.Insert(Math.Min(place, _entries.Count), avoided, entry);
        Recompute();
        return value;
    }

    /// <summary>Counts a use of the value that came about without a draw.</summary>
    public void DecrementLimit(T value)
    {
        if (!_entries.TryGetValue(value, out var entry) || entry.Limit == null) return;
        entry.Limit--;
        if (entry.Limit <= 0) RemoveValue(value);
    }

    private T Pick(float place)
    {
        for (int i = 0; i < _entries.Count; i++)
        {
            var (value, entry) = _entries.GetAt(i);
            place -= entry.Weight;
            if (place <= 0) return value;
        }
        return _entries.GetAt(_entries.Count - 1).Key; // rounding can leave a rest at the very top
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
