using Engine.Ui;
using Talvik.Inventory;

namespace Talvik.Gacha;

/// <summary>A paid locker with the price that it asks of this player now.</summary>
public sealed class GachaContainerModel
{
    public string Name = "";
    public Sprite? Icon;

    /// <summary>It stands in the hall from the first visit on which the player could pay for it.</summary>
    public bool IsFound;

    /// <summary>This is that visit, and the player has not looked into it yet.</summary>
    public bool IsNew;

    /// <summary>The price also says how much of it the player holds: they have too little.</summary>
    public bool ShowOwned;
    public ItemCostModel Cost = new();

    /// <summary>The price is coins or gems. A ticket is good for nothing else.</summary>
    public bool AsksFirst;
    public Action? OnBuy;
    public Action? OnPreview;
}
