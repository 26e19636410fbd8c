using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Text;
using Talvik.Inventory;
using Talvik.Rewards;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

/// <summary>A price, whose colour says whether the player can pay it.</summary>
public sealed class ItemCostViewModel : AbstractViewModel<ItemCostModel>
{
    [Authored] private Label? _itemName;
    [Authored(Required = true)] private Label _quantity = null!;

    /// <summary>Rolls what the player has when it changes. It writes into the same label, and has no item of its own.</summary>
    [Authored] private InventoryItemCounter? _counter;
    [Authored] private Image? _icon;

    /// <summary>Takes the colour that tells whether there is enough, in place of the number.</summary>
    [Authored] private Graphic? _ground;
    [Authored] private Colour _affordableColour = Colour.White;
    [Authored] private Colour _notAffordableColour = Colour.White;

    /// <summary>Writes "5/10" instead of "10".</summary>
    [Authored] private bool _showOwned = true;

    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;

    public bool ShowOwned
    {
        get => _showOwned;
        set
        {
            _showOwned = value;
            OnModelChanged();
        }
    }

    protected override void OnModelChanged()
    {
        if (Model is not { } cost) return;
        _itemName?.Text = cost.ItemName;
        var icon = _rewardIconAssets.GetIcon(cost.IconType, cost.Icon);
        bool isSameItem = _icon?.Sprite == icon;
        _icon?.Sprite = icon;
        if (cost.PurchaseableWithHardCurrency && cost.Required <= 0) _quantity.Text = "Free";
        else if (!_showOwned && cost.PurchaseableWithHardCurrency) _quantity.Text = NumberTexts.Of(cost.Required);
        else if (_counter != null) _counter.CountTo(cost.Owned, rolls: isSameItem, cost.Required);
        else _quantity.Text = $"{cost.Owned}/{cost.Required}";
        (_ground ?? _quantity).Colour = cost.Owned < cost.Required ? _notAffordableColour : _affordableColour;
    }
}
