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

    /// <summary>How likely the next draw gives this value.</summary>
    public float ChanceOf(T value) => _entries.TryGetValue(value, out var entry) ? entry.Weight / TotalWeight : 0;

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

    public T GetRandomValue() => Draw(without: []);

    /// <summary>Draws another value than these, as long as there are others.</summary>
    public T GetRandomValueOtherThan(params T[] avoided) => Draw(without: _entries.Keys.All(avoided.Contains) ? [] : avoided);

    /// <summary>Counts a use of the value that came about without a draw.</summary>
    public void DecrementLimit(T value)
    {
        if (!_entries.TryGetValue(value, out var entry) || entry.Limit == null) return;
        entry.Limit--;
        if (entry.Limit <= 0) RemoveValue(value);
    }

    /// <param name="without">Values that are passed over.</param>
    private T Draw(T[] without)
    {
        if (!IsValid()) throw new InvalidOperationException("No valid values");
        var drawable = _entries.Where(entry => !without.Contains(entry.Key)).ToList();
        float place = GameRandom.Between(0, drawable.Sum(static entry => entry.Value.Weight));
        var drawn = drawable[^1].Key; // stays if rounding leaves a rest at the very top
        foreach (var (value, entry) in drawable)
        {
            place -= entry.Weight;
            if (place > 0) continue;
            drawn = value;
            break;
        }
        DecrementLimit(drawn);
        return drawn;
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
