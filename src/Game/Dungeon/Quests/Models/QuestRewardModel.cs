using Engine.Ui;
using Talvik.Inventory;

namespace Talvik.Quests;

/// <summary>One of the things that a quest or a challenge pays.</summary>
public sealed class QuestRewardModel(InventoryItemQuantity reward)
{
    public Sprite? Icon = reward.Item?.Icon;
    public string Label = $"x{reward.Quantity}";

    /// <summary>Is given the rectangle of the clicked reward.</summary>
    public Action<UiRect>? OnClicked;
}
