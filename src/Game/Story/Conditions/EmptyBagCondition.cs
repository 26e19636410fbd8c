/*
 * Joins the potion slots with the owned quantity of one potion, and answers anew when either
 * reports.
 */
using Engine.Content;
using R3;
using Talvik.Inventory;
using Talvik.Potions;

namespace Talvik.Conditions;

/// <summary>Holds while the player owns a potion, and takes none along.</summary>
public sealed class EmptyBagCondition : GameCondition
{
    [Authored(Required = true)] private PotionItemDefinition _potion = null!;

    public override Observable<bool> ObserveConditionsMet()
    {
        var bag = Service<PotionsService>();
        // The slots' value only prompts a fresh look at AreSlotsEmpty, which is not asked about
        // this potion alone.
        return bag.ObservePotionSlots.CombineLatest(Service<InventoryService>().ObserveItemQuantity(_potion),
            (_, owned) => owned > 0 && bag.AreSlotsEmpty).DistinctUntilChanged();
    }
}
