using System.Globalization;
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Talvik.Inventory;
using Talvik.Rewards;
using Talvik.Shop;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

/// <summary>An item, or the tokens of a hero, and how many.</summary>
public sealed class ItemQuantityViewModel : AbstractViewModel<ItemQuantityModel>
{
    [Authored] private Image? _icon;
    [Authored] private Label? _name;
    [Authored] private Label? _quantity;

    /// <summary>Writes "5" instead of "x5".</summary>
    [Authored] private bool _numberOnly;

    /// <summary>A counter without an item of its own, in place of the quantity's label: its number rolls.</summary>
    [Authored] private InventoryItemCounter? _counter;
    [Authored] private Button? _button;

    /// <summary>Shows a hero's tokens in place of icon and name.</summary>
    [Authored] private AbstractViewModel<ShopCharacterTokensModel>? _tokensViewModel;

    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;

    protected override void OnStarted() => OnClick(_button, model => model.OnClicked);

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        bool isTokens = model.CharacterTokensModel != null;
        bool isSameItem = _icon?.Sprite == model.Icon;
        _icon?.Sprite = _rewardIconAssets.GetIcon(model.IconType, model.Icon);
        _icon?.Object.Active = !isTokens;
        _tokensViewModel?.Object.Active = isTokens;
        _tokensViewModel?.Model = model.CharacterTokensModel;
        _name?.Text = model.Name ?? "";
        _name?.Object.Active = !isTokens;
        _counter?.CountTo(model.Quantity, rolls: isSameItem);
        _quantity?.Text = _numberOnly ? model.Quantity.ToString("N0", CultureInfo.InvariantCulture) : $"x{model.Quantity}";
        _button?.Enabled = model.OnClicked != null;
    }
}
