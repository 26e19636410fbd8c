/*
 * Builds the models of the locker hall and of the odds popup, and decides which lockers count as
 * found or new. ShowGachaScreen marks what the player can now pay for and then raises the
 * visibility flag; while it is up, changes of config, recharge time or inventory yield a new hall
 * model. The popup hangs on a value of its own. Its odds follow the same table choice and promises
 * as Draw, so the two have to change together. _foundNow is no stream: after a change to it,
 * something else must redraw the hall.
 */
using Engine.Injection;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Counters;
using Talvik.Inventory;
using Talvik.Loot;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Summons;

namespace Talvik.Gacha;

public sealed partial class GachaService
{
    /// <summary>Where more lockers than this are new, none stands out.</summary>
    private const int MostNews = 2;

    private readonly CurrentValue<bool> _screenVisible = new(false);
    private readonly CurrentValue<GachaContainerDefinition?> _popupContainer = new(null);

    /// <summary>What the hall calls new.</summary>
    private readonly HashSet<PremiumGachaContainerDefinition> _foundNow = [];

    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly SummonService _summonService = null!;
    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;
    [Inject("hardCurrency")] private readonly InventoryItemDefinition _hardCurrency = null!;

    public void ShowGachaScreen()
    {
        // Runs only when the hall goes from hidden to visible, and before the flag is raised, so
        // that the first model already knows what is new. Take(1) keeps a later config change from
        // starting another search during the visit.
        if (!_screenVisible.Value) _configService.ObserveConfig<GachaConfig>().Take(1).Subscribe(FindLockers);
        _screenVisible.Value = true;
        _popupContainer.Value = null;
    }

    /// <summary>
    /// Leaves the hall's flag alone, so the odds can also be shown while the hall is closed.
    /// </summary>
    public void ShowGachaPopupScreen(GachaContainerDefinition container) => _popupContainer.Value = container;

    public Observable<GachaScreenModel?> ObserveGachaScreenModel() => _screenVisible.CombineLatest(
        _configService.ObserveConfig<GachaConfig>(), _freeRechargeTime, _inventoryService.ObserveItemChange(),
        (visible, config, rechargeTime, _) => visible ? ScreenModel(config, rechargeTime) : null);

    public Observable<GachaTablePopupModel?> ObserveGachaPopupModel() => _popupContainer.Select(container => container == null
        ? null
        : new GachaTablePopupModel(container, ListOdds(container), _characterService, _summonService)
        {
            DismissAction = () => _popupContainer.Value = null,
        });

    private IEnumerable<LootTableDefinition.LootTableEntry> ListOdds(GachaContainerDefinition container)
    {
        // Asks for the table that the next opening would use, be it an override, the first free
        // table or the locker's own.
        var rows = NextTableOf(container).CalculateEntries(unrollRandomItems: true, IsNewcomerDue(container));
        // Draw grants the newcomer ahead of the table rolls, so that character is certain: its own
        // rows give way to a single one with chance 1.
        return FindNewcomer() is not { } hero ? rows : rows.Where(row => row.Character != hero)
            .Prepend(new() { ItemType = LootItemType.CharacterToken, Character = hero, DropChance = 1 });
    }

    /// <summary>A first look at nothing but prices that are too high would only say what the player lacks.</summary>
    private void FindLockers(GachaConfig config)
    {
        _foundNow.Clear();
        foreach (var container in config.Containers ?? [])
        {
            // Being found is permanent, since the counter is raised once and the price is not
            // asked again. Spending the money later doesn't hide the locker.
            if (IsFound(container) || !CanPay(container)) continue;
            _foundNow.Add(container);
            _valueTrackerService.UpdateValue(TrackerKeyConstants.FindLocker + container.Name, 1);
        }
        // Two new lockers are both marked, three leave none marked. All of them stay found, as
        // their counters have been raised already.
        if (_foundNow.Count > MostNews) _foundNow.Clear();
    }

    /// <summary>
    /// An opening counts too, so a locker that was opened without ever being found here still
    /// stands in the hall.
    /// </summary>
    private bool IsFound(GachaContainerDefinition container) =>
        _valueTrackerService.GetValue(TrackerKeyConstants.FindLocker + container.Name) > 0
        || _valueTrackerService.GetValue(TrackerKeyConstants.OpenLocker + container.Name) > 0;

    /// <summary>
    /// Wider than HoldsCost, which the hall's badge uses: here hard currency is enough, provided
    /// the locker accepts it.
    /// </summary>
    private bool CanPay(PremiumGachaContainerDefinition container) => HoldsCost(container)
        || (container.PurchaseableWithHardCurrency && _inventoryService.GetItemQuantity(_hardCurrency) >= container.HardCurrencyCost);

    private GachaScreenModel ScreenModel(GachaConfig config, DateTime rechargeTime)
    {
        var model = new GachaScreenModel
        {
            FreeGachaRechargeTime = rechargeTime,
            Containers = [.. (config.Containers ?? []).Select(ContainerModel)],
            DismissClicked = () => _screenVisible.Value = false,
        };
        // Without a free locker its name, icons and delegates keep their defaults. With one,
        // RewardIcons adds up the chances of rows that share an icon: two of 0.2 go before one of
        // 0.3.
        if (config.FreeContainer is not { } free) return model;

        (model.FreeGachaName, model.FreeGachaIcon, model.FreeGachaRewards) = (free.Name, free.Icon, RewardIcons(free));
        // PullFree checks the recharge time itself, so a call that comes too early does nothing.
        model.FreePull = () => PullFree(free);
        model.FreePreview = () => ShowGachaPopupScreen(free);
        return model;
    }

    /// <summary>The door has room for few of them: it promises what is likeliest inside.</summary>
    private List<Sprite> RewardIcons(GachaContainerDefinition container) =>
    [
        .. ListOdds(container).GroupBy(row => row.GetRewardIcon()).OrderByDescending(static rows => rows.Sum(static row => row.DropChance))
            .Select(rows => _rewardIconAssets.GetIcon(rows.Key.Type, rows.Key.Icon)).OfType<Sprite>(),
    ];

    private GachaContainerModel ContainerModel(PremiumGachaContainerDefinition container)
    {
        // The usual price wins whenever the player holds it. At a cost of 5 with 3 held, the hard
        // currency price is shown if the locker offers one, even to a player who can't afford that
        // either; otherwise the 5 stay, and ShowOwned is set.
        bool canPay = HoldsCost(container), inHardCurrency = container.PurchaseableWithHardCurrency && !canPay;
        var price = inHardCurrency ? new InventoryItemQuantity(_hardCurrency, container.HardCurrencyCost) : container.Cost;
        // AsksFirst is false in one case only: the usual price is held and the locker also has a
        // price in hard currency.
        return new GachaContainerModel
        {
            Name = container.Name,
            Icon = container.Icon,
            IsFound = IsFound(container),
            IsNew = _foundNow.Contains(container),
            ShowOwned = !canPay && !inHardCurrency,
            Cost = new ItemCostModel(price, _inventoryService.GetItemQuantity(price.Item!), canPay || container.PurchaseableWithHardCurrency),
            AsksFirst = inHardCurrency || !container.PurchaseableWithHardCurrency,
            OnBuy = () =>
            {
                // Goes first because the payment changes the inventory, which rebuilds this model,
                // and IsNew is read then.
                _foundNow.Remove(container);
                // Takes the price that this model showed. If it can't be paid, nothing opens. The
                // save is left to PullGacha, which stores payment and loot together.
                if (_inventoryService.RemoveItem(price, updateSave: false)) PullGacha(container);
            },
            OnPreview = () =>
            {
                // Has to precede the redraw, or the rebuilt model would still be marked as new.
                _foundNow.Remove(container);
                _screenVisible.Value = true; // draws the hall anew
                ShowGachaPopupScreen(container);
            },
        };
    }
}
