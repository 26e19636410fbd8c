using Engine.Content;
using Talvik.Inventory;
using Talvik.Roster;

namespace Talvik.Tutorials;

/// <summary>Gives exactly what it costs to bring a hero to a level.</summary>
public sealed class CheekyAwardLevelUpItemsStep : AbstractTutorialStepObjective
{
    /// <summary>The level to reach, counted from 0.</summary>
    [Authored] private int _targetLevel;
    [Authored(Required = true)] private CharacterConfig _characterConfig = null!;

    public override void Initialize()
    {
        base.Initialize();
        var costs = new List<InventoryItemQuantity>();
        if (_characterConfig.StatsConfig?.LevelConfig is { } levels)
        {
            int last = Math.Min(_targetLevel, levels.GetMaxLevel());
            for (int level = Container.Resolve<CharacterService>().State(_characterConfig).Level + 1; level <= last; level++)
                costs.AddRange(levels.GetPrice(level));
        }
        Container.Resolve<InventoryService>().AddItems(costs, updateSave: true);
        Complete();
    }
}
