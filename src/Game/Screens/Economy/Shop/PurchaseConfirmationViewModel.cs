/*
 * Shows the offer that the player is about to buy, with its contents, using the name, price and
 * buy button of OfferViewModel. ShopService streams the model that fills it.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Screens.Widgets;
using Talvik.Shop;

namespace Talvik.Screens.Economy;

/// <summary>The receipt that asks before an offer is bought.</summary>
public sealed class PurchaseConfirmationViewModel : OfferViewModel<PurchaseConfirmationModel>
{
    [Authored(Required = true)] private ItemQuantityPoolViewModel _contents = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;

    [Inject] private readonly ShopService _shopService = null!;

    protected override void OnStarted()
    {
        // The base method wires the buy button, so without this call a click on it would do
        // nothing.
        base.OnStarted();
        OnClick(_dismissButton, model => model.OnDismiss);
        Keep(_shopService.ObservePurchaseConfirmationModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;

        ShowNameAndPrice(Model);
        _contents.Model = Model.Contents;
    }
}
