/*
 * Shows one shop offer: its image, contents and optional badge, with the name, price and buy
 * button handled by OfferViewModel. It subscribes to nothing itself and redraws when its Model is
 * set.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Screens.Widgets;
using Talvik.Shop;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>An offer on its shelf.</summary>
public sealed class ShopItemViewModel : OfferViewModel<ShopItemModel>
{
    [Authored(Required = true)] private Image _image = null!;
    [Authored(Required = true)] private ItemQuantityPoolViewModel _contents = null!;

    /// <summary>Shows the first of the contents apart from the others.</summary>
    [Authored] private ItemQuantityViewModel? _focusContents;
    [Authored(Required = true)] private SceneObject _badge = null!;
    [Authored(Required = true)] private Label _badgeText = null!;

    protected override void OnModelChanged()
    {
        if (Model is not { } offer) return;

        ShowNameAndPrice(offer);
        _image.Sprite = offer.Image;
        _focusContents?.Model = offer.Contents.FirstOrDefault();
        // With a focus view the first item is shown there and skipped here, so that it does not
        // appear twice. An empty list leaves both without content.
        _contents.Model = _focusContents == null ? offer.Contents : [.. offer.Contents.Skip(1)];
        _badge.Active = !string.IsNullOrEmpty(offer.BadgeText);
        _badgeText.Text = offer.BadgeText;
    }
}

public sealed class ShopItemPoolViewModel : ViewModelPool<ShopItemModel>;
