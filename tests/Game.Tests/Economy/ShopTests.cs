/*
 * Checks the shop from the shelf to the reward, for offers paid with game currency and for those
 * paid through a store. Two tests click through the booted game with its own shop. The others
 * build a separate `ShopService` with `ShopOf`, which shares the inventory and rewards of `play`
 * but takes a chosen definition and store. Buying has two steps: a card's `BuyItem` opens the
 * confirmation, and the confirmation's `BuyItem` pays or places the order. The fakes at the end
 * let a test decide when remote values arrive and when the store answers.
 */
using Engine.Streams;
using R3;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.RemoteConfig;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Screens.Economy;
using Talvik.Shop;
using Talvik.Store;
using Talvik.UI;

namespace Game.Tests.Economy;

public sealed class ShopTests
{
    [Fact]
    public void An_offer_is_bought_at_the_till_once_the_player_can_pay()
    {
        using var play = Play.Boot();
        play.Hold(("gem", 15), ("coin", 0));
        play.Service<FrontendNavigationService>().OpenScreen(FrontEndScreenType.Shop);
        play.For(0.5f);
        Assert.False(play.CanClick("supplies/offer/buy"));

        play.Visit("coins/offer/buy");
        Assert.Equal("Pocket Money", play.Ui.Read("receipt/name"));
        // The money shrinks while the receipt is open, so the check made when it opened no longer
        // holds.
        play.Hold(("gem", 14));
        Assert.False(play.CanClick("receipt/buy"));
        // Calls the model directly, past the disabled button, to show that the purchase itself
        // also refuses 14 gems for a price of 15.
        play.Service<ShopService>().ObservePurchaseConfirmationModel().Now()!.BuyItem!();
        Assert.Equal((14, 0), (play.Held("gem"), play.Held("coin")));

        play.Hold(("gem", 15));
        play.Visit("receipt/buy");
        Assert.Equal((0, 300), (play.Held("gem"), play.Held("coin")));
        Assert.Null(play.Ui.TryFind("receipt"));
        Assert.NotNull(play.Ui.TryFind("reward-summary"));
    }

    [Fact]
    public void Every_authored_offer_has_a_price_and_lies_on_a_shelf()
    {
        using var play = Play.Boot();
        play.Service<FrontendNavigationService>().OpenScreen(FrontEndScreenType.Shop);
        play.For(0.5f);

        var offers = play.Service<ShopDefinition>().Items;
        var shelved = play.Ui.Find("shelves").GetAllBelow<ShopItemViewModel>();
        // Sorted names are compared as whole lists, so an offer that is missing, or shown twice,
        // fails.
        Assert.Equal(offers.Select(offer => offer.Name).Order(), shelved.Select(card => card.Model!.Name).Order());
        // Offers for real money are exempt, as their price comes from the store.
        Assert.All(offers, offer => Assert.True(offer.IAPPurchase || offer.ItemCost.Quantity > 0, offer.Name));
    }

    [Fact]
    public void Remote_values_rename_and_move_the_copy_of_an_offer()
    {
        using var play = Play.Services();
        var (authored, remote) = (play.Asset<ShopDefinition>("config/shop"), new FakeRemote());
        using var shop = ShopOf(play, authored.Instantiate(remote), new NoStore());
        // A category without offers has no model at all, rather than one with an empty list.
        Assert.Null(shop.ObserveShopCategoryModel("Sale").Now());
        ShopCategoryModel? sale = null;
        using var watch = shop.ObserveShopCategoryModel("Sale").Subscribe(model => sale = model);

        // Setting the card pushes it to the shop that is already running. "nothing" matches no
        // authored offer and must not create one, so the sale holds the pig alone.
        remote.Card.Value = new DataCard
        {
            ShopItems = new() { ["piggy-bank"] = new() { Name = "Fat Pig", Category = "Sale" }, ["nothing"] = new() { Category = "Sale" } },
        };

        var pig = Assert.Single(sale!.Items);
        // The badge was not in the remote values and keeps its authored text.
        Assert.Equal(("Fat Pig", "Popular"), (pig.Name, pig.BadgeText));
        // The remote name went into the instantiated copy; the shared asset must stay as it was
        // for others who read it.
        Assert.Equal("Piggy Bank", authored.FindOffer("piggy-bank")!.Name);
    }

    [Fact]
    public void A_store_offer_is_granted_only_when_the_store_reports_it_paid()
    {
        using var play = Play.Services();
        var (store, definition) = (new FakeStore(), GemsForMoney(play));
        using var shop = ShopOf(play, definition, store);
        int gems = play.Held("gem");
        // Offers for money stay hidden until the store says it is ready, since their price is not
        // known before.
        Assert.Null(shop.ObserveShopCategoryModel("Gems").Now());

        store.Ready!();
        var card = Assert.Single(shop.ObserveShopCategoryModel("Gems").Now()!.Items);
        Assert.Equal("1.99", card.LocalisedCost);
        card.BuyItem!();
        shop.ObservePurchaseConfirmationModel().Now()!.BuyItem!();
        Assert.Null(shop.ObservePurchaseConfirmationModel().Now());
        // Confirming only places the order: the store has the product's id, but the gems are
        // unchanged.
        Assert.Equal(("gem-bag", gems), (store.Ordered, play.Held("gem")));

        // An id that no offer has grants nothing, so the total below rises by exactly 100.
        store.Purchased!("something-else");
        store.Purchased!("gem-bag");
        Assert.Equal(gems + 100, play.Held("gem"));
        Assert.NotNull(play.Service<RewardService>().ObserveRewardsModel().Now());
    }

    [Fact]
    public void Without_a_store_offers_for_real_money_are_not_listed()
    {
        using var play = Play.Services();
        using var shop = ShopOf(play, GemsForMoney(play), new NoStore());
        Assert.Null(shop.ObserveShopCategoryModel("Gems").Now());
    }

    private static ShopDefinition GemsForMoney(Play play)
    {
        var gems = new ItemQuantity(play.Asset<InventoryItemDefinition>("items/gem"), 100);
        var offer = new ShopItem { Id = "gem-bag", Category = "Gems", IAPPurchase = true, Contents = [gems] };
        // The fake starts without any remote values, so the copy keeps the offer as written here.
        return new ShopDefinition { Items = [offer] }.Instantiate(new FakeRemote());
    }

    private static ShopService ShopOf(Play play, ShopDefinition definition, IStoreController store)
    {
        var shop = new ShopService(definition, new PlatformPurchaser(store), play.Service<FrontendNavigationService>(),
            play.Service<InventoryService>(), play.Service<RewardService>(), play.Service<RewardIconAssets>(),
            play.Service<CharacterService>());
        // Has to run before the shop is handed out, as tests call the store's callbacks and read
        // the shelves straight away.
        shop.Initialize();
        return shop;
    }

    private sealed class FakeRemote : IRemoteConfigProvider
    {
        /// <summary>
        /// Starts as null, meaning no values yet; assigning a value notifies whoever observes it.
        /// </summary>
        public CurrentValue<DataCard?> Card { get; } = new(null);
        public Observable<DataCard?> ObserveConfig => Card;

        public Observable<Unit> RefreshConfig(Action? onError) => Observable.Return(Unit.Default);
    }

    private sealed class FakeStore : IStoreController
    {
        public Action? Ready { get; private set; }
        public Action<string>? Purchased { get; private set; }
        public string? Ordered { get; private set; }
        public bool SellsProducts => true;

        /// <summary>
        /// Keeps the callbacks instead of calling them, so `Ready` and `Purchased` are null until
        /// the shop has connected.
        /// </summary>
        public void Connect(Action ready, Action<string> purchased) => (Ready, Purchased) = (ready, purchased);

        /// <summary>
        /// Null for any other id means that the store has no price for it.
        /// </summary>
        public string? GetLocalisedPrice(string productId) => productId == "gem-bag" ? "1.99" : null;

        /// <summary>
        /// Records the order and reports nothing back; payment happens only when a test invokes
        /// `Purchased`.
        /// </summary>
        public void InitiatePurchase(string productId) => Ordered = productId;
    }
}
