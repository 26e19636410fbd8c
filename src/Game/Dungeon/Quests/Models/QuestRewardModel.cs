using Engine.Ui;
using Talvik.Inventory;

namespace Talvik.Quests;

/// <summary>One of the things that a quest or a challenge pays.</summary>
public sealed class QuestRewardModel(Sprite? icon, int quantity)
{
    public Sprite? Icon = icon;
    public string Label = $"x{quantity}";

    /// <summary>Is given the rectangle of the clicked reward.</summary>
    public Action<UiRect>? OnClicked;

    public QuestRewardModel(InventoryItemQuantity reward) : this(reward.Item?.Icon, reward.Quantity)
    {
    }
}
