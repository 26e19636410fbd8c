using Engine.Content;
using R3;
using Talvik.Inventory;

namespace Talvik.Conditions;

/// <summary>Holds while the player owns at least so many of an item.</summary>
public sealed class HasInventoryItemCondition : GameCondition
{
    [Authored] private InventoryItemQuantity _itemQuantity;

    public override Observable<bool> ObserveConditionsMet() => ObserveOwned(_itemQuantity);
}
