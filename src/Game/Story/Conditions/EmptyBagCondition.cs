using Engine.Content;
using R3;
using Talvik.Inventory;
using Talvik.Potions;

namespace Talvik.Conditions;

/// <summary>Holds while the player owns a potion, and takes none along.</summary>
public sealed class EmptyBagCondition : GameCondition
{
    [Authored(Required = true)] private PotionItemDefinition _potion = null!;

    public override Observable<bool> ObserveConditionsMet() => Service<PotionsService>().ObservePotionSlots.CombineLatest(
        Service<InventoryService>().ObserveItemQuantity(_potion),
        static (slots, owned) => owned > 0 && Array.TrueForAll(slots, static slot => slot.PotionItemDefinition == null)).DistinctUntilChanged();
}
