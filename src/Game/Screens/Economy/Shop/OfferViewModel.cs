using Engine.Content;
using Engine.Ui;
using Talvik.Screens.Widgets;
using Talvik.Shop;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>What the shelf and the till share: an offer's name, and its price on the button that buys it.</summary>
public abstract class OfferViewModel<T> : AbstractViewModel<T> where T : OfferModel
{
    [Authored(Required = true)] private Label _name = null!;

    /// <summary>Says "Free", or the price that the store asks.</summary>
    [Authored(Required = true)] private Label _costText = null!;
    [Authored(Required = true)] private ItemCostViewModel _itemCost = null!;
    [Authored(Required = true)] private Button _buyButton = null!;

    protected override void OnStarted() => OnClick(_buyButton, model => model.BuyItem);

    protected void ShowNameAndPrice(T offer)
    {
        bool costsItems = !offer.IAPPurchase && offer.ItemCost.Required > 0;
        _name.Text = offer.Name;
        _costText.Object.Active = !costsItems;
        _costText.Text = !offer.IAPPurchase ? "Free" : string.IsNullOrEmpty(offer.LocalisedCost) ? "???" : offer.LocalisedCost;
        _itemCost.Object.Active = costsItems;
        _itemCost.Model = offer.ItemCost;
        _buyButton.Interactable = offer.IAPPurchase || offer.ItemCost.Owned >= offer.ItemCost.Required;
    }
}
