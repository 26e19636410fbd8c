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
        _icon?.Sprite = _rewardIconAssets.GetIcon(cost.IconType, cost.Icon);
        _quantity.Text = cost.PurchaseableWithHardCurrency && cost.Required <= 0 ? "Free"
            : _showOwned || !cost.PurchaseableWithHardCurrency ? $"{cost.Owned}/{cost.Required}" : NumberTexts.Of(cost.Required);
        (_ground ?? _quantity).Colour = cost.Owned < cost.Required ? _notAffordableColour : _affordableColour;
    }
}
