using Engine.Content;
using Talvik.Inventory;

namespace Talvik.Stats;

/// <summary>What each level costs and gives. The first one is level 0, where everybody starts.</summary>
public sealed class CharacterLevelConfig : Asset
{
    [Authored] private List<CharacterLevelDefinition> _levels = [];

    /// <summary>A table whose prices count in place of its own.</summary>
    [Authored] private CharacterLevelConfig? _pricedAs;

    /// <summary>None for a level that does not exist.</summary>
    public CharacterLevelDefinition? GetLevel(int levelIndex) => _levels.ElementAtOrDefault(levelIndex);

    /// <summary>Price of reaching this level from the one below.</summary>
    public List<InventoryItemQuantity> GetPrice(int levelIndex) => _pricedAs?.GetPrice(levelIndex) ?? GetLevel(levelIndex)?.LevelCost ?? [];

    public int GetMaxLevel() => _levels.Count - 1;

    public void SetLevels(List<CharacterLevelDefinition> levels) => _levels = levels;

    /// <summary>The highest level that this power pays for.</summary>
    public int CalculateLevel(int powerLevel)
    {
        int level = 0;
        while (level < _levels.Count && _levels[level].PowerLevel <= powerLevel) level++;
        return Math.Max(level - 1, 0);
    }
}

public sealed class CharacterLevelDefinition
{
    /// <summary>Price of reaching this level, unless the table takes its prices from another.</summary>
    public List<InventoryItemQuantity> LevelCost = [];
    public int PowerLevel;

    /// <summary>Total stat bonuses at this level, not the gain over the one below.</summary>
    public List<LevelStatBonus> StatBonuses = [];
}

public struct LevelStatBonus
{
    public Stat Stat;
    public float Bonus;
}
