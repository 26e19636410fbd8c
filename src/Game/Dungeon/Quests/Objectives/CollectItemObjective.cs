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
    public string Whereabouts => "In treasure rooms, on side paths, and at the boss";

    public Observable<float> ObserveProgress() =>
        InjectionUtils.GetContainer().Resolve<ChestService>().ObserveLootAdded.Where(IsTarget).Select(static loot => (float)loot.Quantity);

    /// <summary>Never before the room's loot has been drawn.</summary>
    public bool CanProgress(EncounterConfig config) => config.EncounterReward.Loot?.Exists(IsTarget) == true;

    public string GenerateObjectiveText(float maxValue) => FormattableString.Invariant($"Collect {maxValue} {_targetItem.ItemName}");

    public bool IsTarget(ItemQuantity loot) => loot.Item.InventoryItem == _targetItem;
}
