using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Inventory;
using Talvik.Stats;

namespace Talvik.Roster;

/// <summary>The page of one hero. Levels and ranks are counted from 0.</summary>
public sealed class CharacterUpgradeScreenModel
{
    public CharacterPanelModel Character;
    public Template? CharacterPrefab;
    public string Description;

    /// <summary>What the hero says on a new level. The lines take turns.</summary>
    public string GrowthRemark;

    public string RarityName;
    public Colour RarityColour;
    public Dictionary<Stat, float> Stats;

    /// <summary>What a fight will show most of the next level.</summary>
    public string LevelUpGain = "";
    public List<AbilityInfoModel> Abilities = [];
    public int Tokens;

    /// <summary>The item that stands in for missing tokens, with how many are held.</summary>
    public ItemQuantityModel? AlternativeRankUpItems;

    /// <summary>In tokens; none at the last rank.</summary>
    public int? NextRankCost;

    /// <summary>The player has something that ranks are made of. Before that they are only one more thing to wonder about.</summary>
    public bool KnowsRanks;
    public List<ItemCostModel> LevelUpCost = [];

    /// <summary>What the player lacks for the next level, and where there is more of it.</summary>
    public string? MissingForLevelUp;
    public bool DisplaySkillTree;
    public int SkillPointsAvailable;
    public int MaxRank;

    /// <summary>The highest level of all, and the highest of the present rank.</summary>
    public int MaxLevel, LevelCap;
    public bool CanRankUp;

    /// <summary>The button asks for it. Not during a lesson, which leads elsewhere and would be at odds with it.</summary>
    public bool CallsForRankUp;
    public bool CanLevelUp;

    /// <summary>Is given the clicked button, for the clique's tooltip.</summary>
    public Action<UiRect>? OnElementClicked;
    public Action? OnDismissClicked;
    public Action? OnRankUpClicked;
    public Action? OnLevelUpClicked;
    public Action? OnSkillTreeClicked;

    /// <summary>Turn to another hero's page; none while there is no other.</summary>
    public Action? OnPreviousClicked, OnNextClicked;

    public CharacterUpgradeScreenModel(CharacterConfig character, CharacterState state, ItemQuantityModel? alternativeRankUpItems,
        bool canRankUp, bool canLevelUp)
    {
        var ranks = character.StatsConfig?.RankConfig;
        var now = new RankStats(character, state, canRankUp);
        (Character, Stats) = (now.Character, now.Stats);
        CharacterPrefab = character.VisualsTemplate;
        (Description, GrowthRemark) = (character.Description, character.GrowthRemark);
        RarityName = character.Rarity?.Name ?? "";
        RarityColour = character.Rarity?.Colour ?? Colour.White;
        Tokens = state.Tokens;
        AlternativeRankUpItems = alternativeRankUpItems;
        NextRankCost = character.GetNextRankCost(state);
        MaxRank = Character.MaxRank;
        MaxLevel = Math.Min(character.StatsConfig?.LevelConfig?.GetMaxLevel() ?? 0, ranks?.GetRank(MaxRank)?.LevelCap ?? 0);
        LevelCap = Math.Min(now.LevelCap, MaxLevel);
        CanRankUp = canRankUp;
        CanLevelUp = canLevelUp;
    }
}
