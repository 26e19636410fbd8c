using Engine.Content;
using Engine.Ui;
using R3;
using Talvik.Chests;
using Talvik.Common.Services;
using Talvik.Encounters;
using Talvik.Inventory;

namespace Talvik.Quests;

/// <summary>Counts an item as the party picks it up from chests.</summary>
public sealed class CollectItemObjective : IQuestObjective
{
    /// <summary>The item to collect.</summary>
    [Authored(Required = true)] private InventoryItemDefinition _targetItem = null!;

    public Sprite? ObjectiveIcon => _targetItem.Icon;
    public string Whereabouts => "Where a door or the map shows a clipboard";

    public Observable<float> ObserveProgress() =>
        InjectionUtils.GetContainer().Resolve<ChestService>().ObserveLootAdded
            .Where(loot => IsTarget(loot.Item)).Select(static loot => (float)loot.Quantity);

    /// <summary>Never before the room's loot has been drawn.</summary>
    public bool CanProgress(EncounterConfig config) => config.EncounterReward.Loot?.Exists(loot => IsTarget(loot.Item)) == true;

    public string GenerateObjectiveText(float maxValue) => FormattableString.Invariant($"Collect {maxValue} {_targetItem.ItemName}");

    internal bool IsTarget(Item item) => item.InventoryItem == _targetItem;
}
