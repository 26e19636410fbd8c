using Engine.Content;
using Talvik.Inventory;

namespace Talvik.Stats;

/// <summary>What each rank costs and gives. The first one is rank 0, that of a newly won hero.</summary>
public sealed class CharacterRankConfig : Asset
{
    [Authored] private List<CharacterRankDefinition> _ranks = [];

    /// <summary>None for a rank that does not exist.</summary>
    public CharacterRankDefinition? GetRank(int rankIndex) => _ranks.ElementAtOrDefault(rankIndex);

    public int GetMaxRank() => _ranks.Count - 1;

    /// <summary>All that a hero has earned who has come so far.</summary>
    public int GetSkillPoints(int rankIndex) => _ranks.Take(rankIndex + 1).Sum(static rank => rank.SkillPointsAwarded);

    public void SetRanks(List<CharacterRankDefinition> ranks) => _ranks = ranks;
}

public sealed class CharacterRankDefinition
{
    /// <summary>The hero's own tokens that raise the rank to this one; for rank 0, those that win the hero.</summary>
    public int TokenCost;

    /// <summary>Stands in for missing tokens, one for one.</summary>
    public InventoryItemDefinition? TokenAlternative;
    public int PowerLevel;

    /// <summary>The highest level allowed at this rank.</summary>
    public int LevelCap;
    public int SkillPointsAwarded;

    /// <summary>Total stat bonuses at this rank, not the gain over the one below.</summary>
    public List<RankStatBonus> StatBonuses = [];
}

public struct RankStatBonus
{
    public Stat Stat;
    public float Bonus;
}
