using Engine.Content;
using Talvik.Encounters;

namespace Talvik.Generation;

/// <summary>Values to draw from, some more likely than others.</summary>
public abstract class WeightedPoolDefinition<T> : Asset
{
    [Authored] private Entry[] _entries = [];

    public IReadOnlyList<Entry> Entries => _entries;

    public sealed class Entry
    {
        public T Value = default!;

        /// <summary>At 0 it is never drawn.</summary>
        public int Weight;

        /// <summary>Whether it can be drawn only so often in one realm.</summary>
        public bool LimitResult;
        public int MaxResults;
    }
}

/// <summary>Fights for rooms.</summary>
public sealed class EncounterEventPool : WeightedPoolDefinition<EncounterEvent>;

/// <summary>Rewards for rooms.</summary>
public sealed class EncounterRewardPool : WeightedPoolDefinition<EncounterReward>;

/// <summary>Kinds of rooms.</summary>
public sealed class SpecialRoomConfigPool : WeightedPoolDefinition<EncounterType>;
