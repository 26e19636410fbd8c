using Talvik.Crafting;
using Talvik.Gacha;
using Talvik.Inventory;
using Talvik.Shop;
using static Playthrough.Hands;

namespace Playthrough;

/// <summary>
/// Gets things at the bench, in the shop and out of lockers. Each trip ends in the courtyard, and tells whether it bought something.
/// </summary>
internal sealed class Shopper(Hands hands, Player player, Errands errands)
{
    /// <summary>How many of a material are not turned into another.</summary>
    private const int Spare = 3;

    /// <summary>Gets a material for a level by crafting or for coins, keeping the coins that the level itself costs.</summary>
    public bool Fetch(string material, ItemCostModel coins)
    {
        bool CanSpare(ItemCostModel cost) => cost.Owned >= cost.Required + (cost.ItemName == coins.ItemName ? coins.Required : Spare);
        return Craft(material, CanSpare) || Buy(material, cost => cost.ItemName == coins.ItemName && CanSpare(cost));
    }

    public bool Buy(string goods, Predicate<ItemCostModel> affords)
    {
        player.GoHome(quiet: Player.Glance);
        if (!hands.Click("tabs/shop")) return false;
        player.Await("tabs/college");
        var offer = hands.All("shop/buy").Find(button =>
            Shown<ShopItemModel>(button) is { } card && card.Contents.Exists(item => item.Name == goods) && affords(card.ItemCost));
        if (offer != null)
        {
            player.Use(offer);
            player.Use("receipt/buy");
        }
        return Return(offer != null);
    }

    public bool OpenLocker(string name, Predicate<ItemCostModel> affords)
    {
        player.GoHome(quiet: Player.Glance);
        if (errands.Building("Locker Hall") is not { } hall) return false;
        player.Use(hall);
        player.Await("lockers/back");
        var door = hands.All("lockers/buy").Find(button =>
            Shown<GachaContainerModel>(button) is { } locker && locker.Name == name && locker.Cost.Owned >= locker.Cost.Required
                && affords(locker.Cost));
        if (door != null)
        {
            bool asks = Shown<GachaContainerModel>(door)!.AsksFirst;
            player.Use(door);
            if (asks)
            {
                player.Wait(2 * Player.Glance);
                player.Use(door);
            }
            player.Await("lockers/back");
        }
        return Return(door != null);
    }

    private bool Craft(string material, Predicate<ItemCostModel> affords)
    {
        player.GoHome(quiet: Player.Glance);
        if (!hands.Click("stickers/workshop")) return false;
        player.Await("crafting/back");
        var job = hands.All("crafting/jobs/craft").Find(button => Shown<CraftingRecipeModel>(button) is { Locked: false } recipe
            && recipe.Rewards.Exists(item => item.Name == material) && recipe.Cost.TrueForAll(affords));
        if (job != null) player.Use(job);
        return Return(job != null);
    }

    private bool Return(bool bought)
    {
        player.GoHome(quiet: Player.Glance);
        return bought;
    }
}
