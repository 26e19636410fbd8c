/*
 * Turns the shop's offers into models for the screen and carries out purchases in two steps. An
 * item model's BuyItem only puts the offer into _offerBeingBought, which makes the confirmation
 * model appear; the confirmation's own BuyItem then pays. Offers paid with items are granted at
 * once, while those of the platform's store are granted by the subscription made in Initialize,
 * which must therefore run before a store purchase is reported.
 */
using Engine.Streams;
using R3;
using Talvik.Common.Services;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Store;
using Talvik.UI;

namespace Talvik.Shop;

/// <summary>Sells the shop's offers, for items or through the platform's store. It saves nothing of its own.</summary>
public sealed class ShopService(
    ShopDefinition shopDefinition,
    PlatformPurchaser platformPurchaser,
    FrontendNavigationService frontendNavigationService,
    InventoryService inventoryService,
    RewardService rewardService,
    RewardIconAssets rewardIconAssets,
    CharacterService characterService) : IInitializable, IDisposable
{
    /// <summary>
    /// Null means that no confirmation is open. Dismissing sets it back to null, and so does a
    /// purchase that BuyItem accepts.
    /// </summary>
    private readonly CurrentValue<ShopItem?> _offerBeingBought = new(null);
    private readonly CompositeDisposable _disposables = [];

    public void Initialize() => _disposables.Add(platformPurchaser.PurchasedItem.Subscribe(id =>
    {
        // An id that belongs to no offer is passed over and grants nothing.
        if (shopDefinition.FindOffer(id) is { } offer) rewardService.AwardAndShow(offer.Contents);
    }));

    public Observable<ShopScreenModel?> ObserveShopScreenModel() => frontendNavigationService.ObserveActiveScreen()
        .Select(static screen => screen == FrontEndScreenType.Shop ? new ShopScreenModel() : null);

    /// <summary>Silent until the store is ready; none for a category without offers.</summary>
    public Observable<ShopCategoryModel?> ObserveShopCategoryModel(string category) => shopDefinition.ObserveShopItems().CombineLatest(
        platformPurchaser.StoreController, characterService.ObserveAllStates(), inventoryService.ObserveItemChange(),
        (offers, store, heroes, _) =>
        {
            // Where the store sells no products, offers marked IAPPurchase are hidden, so a
            // category holding only those yields null.
            var listed = offers.FindAll(offer => offer.Category == category && (store.SellsProducts || !offer.IAPPurchase));
            return listed.Count == 0 ? null : new ShopCategoryModel { Items = listed.ConvertAll(offer => ItemModel(offer, heroes)) };
        });

    /// <summary>
    /// Switch drops the watch on the previous offer's cost item when the offer changes. While an
    /// offer with a cost item is open, each change of that item builds a new model with the present
    /// quantity.
    /// </summary>
    public Observable<PurchaseConfirmationModel?> ObservePurchaseConfirmationModel() => _offerBeingBought
        .Select(offer => offer?.CostItem is { } item
            ? inventoryService.ObserveItemChange(item).Select(_ => (ShopItem?)offer)
            : Observable.Return(offer))
        .Switch()
        .Select(offer => offer == null ? null : ConfirmationModel(offer));

    public void ShowPurchaseConfirmation(ShopItem offer) => _offerBeingBought.Value = offer;

    /// <summary>False, and nothing changes, if the player cannot pay. What the store sells is granted when the store reports it.</summary>
    public bool BuyItem(ShopItem offer)
    {
        if (offer.IAPPurchase)
        {
            // True means only that the store was asked, so the confirmation closes before the
            // contents arrive.
            platformPurchaser.StoreControllerValue?.InitiatePurchase(offer.Id);
            return platformPurchaser.StoreControllerValue != null;
        }

        // Payment comes before the award, so a failed removal grants nothing. An offer without a
        // cost item skips payment and is free.
        if (offer.CostItem != null && !inventoryService.RemoveItem(offer.ItemCost, updateSave: false)) return false;

        rewardService.AwardAndShow(offer.Contents);
        return true;
    }

    public void Dispose() => _disposables.Dispose();

    private ShopItemModel ItemModel(ShopItem offer, IReadOnlyDictionary<CharacterConfig, CharacterState> heroes) =>
        new(offer, Owned(offer), rewardIconAssets, heroes, StorePrice(offer)) { BuyItem = () => ShowPurchaseConfirmation(offer) };

    private PurchaseConfirmationModel ConfirmationModel(ShopItem offer) => new(offer, Owned(offer), rewardIconAssets, StorePrice(offer))
    {
        BuyItem = () =>
        {
            // This calls the service's method, not the model's property of the same name. If it
            // returns false, the confirmation stays open.
            if (BuyItem(offer)) _offerBeingBought.Value = null;
        },
        OnDismiss = () => _offerBeingBought.Value = null,
    };

    private int Owned(ShopItem offer) => offer.CostItem is { } item ? inventoryService.GetItemQuantity(item) : 0;

    /// <summary>
    /// Null as long as there is no store controller.
    /// </summary>
    private string? StorePrice(ShopItem offer) => platformPurchaser.StoreControllerValue?.GetLocalisedPrice(offer.Id);
}
