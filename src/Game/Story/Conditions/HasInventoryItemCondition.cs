using R3;

namespace Talvik.Conditions;

/// <summary>Holds while the player owns at least so many of an item.</summary>
public sealed class HasInventoryItemCondition : GameCondition
{
    [Authored] private InventoryItemQuantity _itemQuantity;

    public override Observable<bool> ObserveConditionsMet() => ObserveOwned(_itemQuantity);
}
