/*
 * Shows or hides the shop as a whole, following the model that ShopService streams, and passes
 * nothing on to the categories inside it.
 */
using Engine.Injection;
using R3;
using Talvik.Shop;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>The shop's room. Its categories fill themselves.</summary>
public sealed class ShopScreenViewModel : AbstractViewModel<ShopScreenModel>
{
    [Inject] private readonly ShopService _shopService = null!;

    protected override void OnStarted() => Keep(_shopService.ObserveShopScreenModel().Subscribe(model => Model = model));

    protected override void OnModelChanged() => ShowOrHide();
}
