using Engine.Content;
using Talvik.Common.Collections;
using Talvik.Encounters;

namespace Talvik.Generation;

/// <summary>Values to draw from, some more likely than others.</summary>
public abstract class WeightedPoolDefinition<T> : Asset where T : notnull
{
    private const float WeightOfLast = 1e-6f;

    [Authored] private Entry[] _entries = [];

    public IReadOnlyList<Entry> Entries => _entries;

    /// <summary>A new weighted random with all limits unused. Of two entries with the same value the later one holds.</summary>
    /// <param name="last">Drawn only when no others are left.</param>
    public WeightedRandom<T> GetWeightedRandom(IReadOnlyList<T>? last = null)
    {
        var random = new WeightedRandom<T>();
        foreach (var entry in _entries)
        {
            float weight = last?.Contains(entry.Value) == true ? entry.Weight * WeightOfLast : entry.Weight;
            random.AddValue(entry.Value, weight, entry.LimitResult ? entry.MaxResults : null);
        }
        return random;
    }

    public sealed class Entry
    {
        public T Value = default!;

        /// <summary>How likely the entry is drawn; at 0 never.</summary>
        public int Weight = 1;

        /// <summary>Whether the entry can be drawn only a limited number of times in one realm.</summary>
        public bool LimitResult;
        public int MaxResults = 1;
    }
}

/// <summary>Fights for rooms.</summary>
public sealed class EncounterEventPool : WeightedPoolDefinition<EncounterEvent>;

/// <summary>Rewards for rooms.</summary>
public sealed class EncounterRewardPool : WeightedPoolDefinition<EncounterReward>;

/// <summary>Kinds of rooms.</summary>
public sealed class SpecialRoomConfigPool : WeightedPoolDefinition<EncounterType>;
