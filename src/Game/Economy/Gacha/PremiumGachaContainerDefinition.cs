using Engine.Content;
using Talvik.Inventory;

namespace Talvik.Gacha;

/// <summary>A locker that is paid for at each opening.</summary>
public sealed class PremiumGachaContainerDefinition : GachaContainerDefinition
{
    /// <summary>The price of one opening.</summary>
    public InventoryItemQuantity Cost;

    /// <summary>The price in hard currency for a player who lacks the usual price.</summary>
    [Authored(Min = 0)] public int HardCurrencyCost;

    /// <summary>Whether players are called to the hall as soon as they can pay. Not for what they would rather level up with.</summary>
    public bool CallsPlayers = true;

    /// <summary>Whether the price in hard currency is offered at all.</summary>
    public bool PurchaseableWithHardCurrency;
}
