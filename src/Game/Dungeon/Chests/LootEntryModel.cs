using Engine.Ui;
using Engine.Values;
using Talvik.Inventory;
using Talvik.Quests;
using Talvik.Rewards;
using Talvik.Roster;

namespace Talvik.Chests;

/// <summary>One kind of item in the run's bag, and how many of it.</summary>
public sealed class LootEntryModel
{
    public RewardIconType IconType;
    public Sprite? Icon;

    /// <summary>For the tokens of one hero: whose they are. All tokens share one icon.</summary>
    public CharacterConfig? Hero;
    public string Name;

    /// <summary>What an item is good for. Tokens depend on their hero.</summary>
    public string Use;

    /// <summary>Colour of the item's rarity.</summary>
    public Colour BGColour;
    public int Quantity;

    /// <param name="quest">The one that counts it, if any does.</param>
    public LootEntryModel(Item item, int quantity, RewardIconAssets iconAssets, RealmQuest? quest)
    {
        (IconType, Icon) = item.GetRewardIcon();
        Hero = item.Character;
        Name = item.GetName(iconAssets, quantity) ?? "";
        Use = quest != null ? RewardItemModel.ForQuest : item.InventoryItem?.Use ?? "";
        BGColour = item.GetRarity(iconAssets)?.Colour ?? new Colour(0.5f, 0.5f, 0.5f);
        Quantity = quantity;
    }
}
