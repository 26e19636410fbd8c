using Engine.Content;
using Engine.Ui;
using Talvik.Inventory;

namespace Talvik.Generation;

/// <summary>What a room looks like, and what can happen in it.</summary>
public sealed class DungeonTheme : Asset
{
    /// <summary>Identifies the theme in saved games.</summary>
    [Authored(IsId = true)] public string Id = "";
    public Sprite? Icon;
    public Sprite? Background;
    public Sprite? LockedBackground;
    public string Name = "";
    public string Description = "";

    /// <summary>What a hero says at the door of a side path like this that the player has never taken.</summary>
    public string FirstRemark = "";

    /// <summary>The reward that screens advertise for this theme's branches.</summary>
    public InventoryItemDefinition? FeaturedReward;

    /// <summary>The realm's level from which its branches are open.</summary>
    public int EvolutionLevelRequired;

    /// <summary>The highest power level of rooms on this theme's branches.</summary>
    public int PowerLevelCap;

    /// <summary>Whether the theme's pools replace the realm's.</summary>
    public bool OverrideEncounterEventPool;
    public EncounterEventPool? EncounterEventPool;
    public bool OverrideMiniBossPool;
    public EncounterEventPool? MiniBossPool;
    public bool OverrideEncounterRewardPool;
    public EncounterRewardPool? EncounterRewardPool;
    public bool OverrideMiniBossRewardPool;
    public EncounterRewardPool? MiniBossRewardPool;
    public bool OverrideTreasureRewardPool;
    public EncounterRewardPool? TreasureRewardPool;
}
