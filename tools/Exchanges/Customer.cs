/*
 * Acts on the game's services through screen models: an action opens a screen, picks a callback
 * from its model, invokes it, takes the rewards and leaves. Visit keeps that order, and the
 * actions built on it only name the screen and the buttons. Belongings puts the state into one
 * string, so that callers can compare two moments by plain equality. Random choices draw from the
 * generator that the caller hands in.
 */
using R3;
using Talvik.Counters;
using Talvik.Crafting;
using Talvik.Gacha;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Shop;

namespace Exchanges;

/// <summary>A player who uses the lockers, the shop, the lab and the bench through the models that their screens get.</summary>
internal sealed class Customer(WindowlessGame game)
{
    public GachaService Lockers => game.Service<GachaService>();
    public PotionCraftingService Lab => game.Service<PotionCraftingService>();
    public InventoryService Inventory => game.Service<InventoryService>();
    public List<PotionCraftingSlot> Slots => Current(Lab.ObservePotionSlots());

    /// <summary>
    /// Subscribes, keeps the last value that the stream pushes during the subscription, and
    /// unsubscribes on return. A stream that pushes nothing at once gives the default, which is
    /// null for a screen model.
    /// </summary>
    public static T Current<T>(Observable<T> stream)
    {
        T latest = default!;
        using var once = stream.Subscribe(value => latest = value);
        return latest;
    }

    /// <summary>Gives plenty of every item, and all recipes.</summary>
    public void Inherit()
    {
        foreach (var item in game.Service<InventoryItemDatabase>().GetAllContents()) Inventory.AddItem(new(item, 1_000_000), true);
        Lab.UnlockPotionRecipes(game.Service<PotionRecipeDatabase>().GetAllContents(), updateSave: true);
    }

    /// <summary>All that an exchange can change, as the services hold it now.</summary>
    public string Belongings() => string.Join(' ',
    [
        .. Inventory.Items().Where(held => held.Value > 0).Select(held => $"{held.Key.Id}:{held.Value}").Order(StringComparer.Ordinal),
        .. game.Service<CharacterService>().AllStates.Select(hero => $"{hero.Key.Id}:{hero.Value.Unlocked}:{hero.Value.Tokens}"),
        .. Slots.Select(slot => $"{slot.Locked}:{slot.Result?.Id}:{slot.StartTime:O}:{slot.Deadline:O}"),
        $"{Current(Lockers.ObserveFreeGachaRechargeTime()):O}",
        $"{Counter(TrackerKeyConstants.OpenLockerAny)}:{Counter(TrackerKeyConstants.CraftPotionAny)}",
    ]);

    public int Counter(string key) => Current(game.Service<ValueTrackerService>().ObserveValue(key));

    public void InLockerHall(Func<GachaScreenModel, Action?> choose) =>
        Visit(Lockers.ShowGachaScreen, Lockers.ObserveGachaScreenModel(), choose, hall => hall.DismissClicked);

    public void InLab(Func<PotionCraftingScreenModel, Action?> choose) =>
        Visit(Lab.ShowPotionCrafting, Lab.CreatePotionCraftingScreenModel(), choose, lab => lab.OnBackClicked!.Invoke);

    public void Brew(Random random) => InLab(lab =>
    {
        Any(lab.RecipeButtons, random).OnClicked!();
        // The model is asked for again because lab was read before the recipe was chosen.
        return Current(Lab.CreatePotionCraftingScreenModel())!.OnBrewClicked!.Invoke;
    });

    public void BuyLocker(Random random) => InLockerHall(hall => Any(hall.Containers, random).OnBuy);

    public void BuyOffer(Random random)
    {
        var shop = game.Service<ShopService>();
        var offer = Any(game.Service<ShopDefinition>().Items, random);
        Visit(() => shop.ShowPurchaseConfirmation(offer), shop.ObservePurchaseConfirmationModel(),
            till => till.BuyItem, till => till.OnDismiss);
    }

    public void Craft(Random random)
    {
        var bench = game.Service<CraftingService>();
        Visit(bench.ShowCrafting, bench.ObserveCraftingScreenModel(),
            jobs => Any(jobs.Recipes, random).CraftItem, jobs => jobs.DismissClicked);
    }

    /// <summary>Dismisses reward screens until none is left.</summary>
    public void TakeRewards()
    {
        var rewards = game.Service<RewardService>();
        while (Shown() is { } screen) screen.DismissClicked!();
        // With no screen left to dismiss, a sequence still in progress could never go on, so this
        // stops the run instead of leaving the locker stuck.
        if (Current(Lockers.ObserveRewardSequenceInProgress()))
            throw new InvalidOperationException("A locker waits for a screen that is not there.");

        // Asks the streams one after the other and takes the first that holds a screen.
        // TakeRewards asks again after each dismissal, so a screen that opens in answer to one is
        // found too.
        RewardScreenModel? Shown() => Current(rewards.ObserveChestAnimationModel()) ?? Current(rewards.ObserveCharacterTokenAwardModel())
            ?? Current(rewards.ObserveCharacterUnlockModel()) ?? Current(rewards.ObserveSummonUnlockedModel())
            ?? Current(rewards.ObserveRecipeUnlockModel()) ?? (RewardScreenModel?)Current(rewards.ObserveRewardsModel());
    }

    /// <summary>
    /// Needs at least one choice: for an empty list Next(0) gives 0, and the index throws.
    /// </summary>
    private static T Any<T>(IReadOnlyList<T> choices, Random random) => choices[random.Next(choices.Count)];

    /// <summary>Opens a screen, does one thing there, and leaves it.</summary>
    private void Visit<T>(Action open, Observable<T?> screen, Func<T, Action?> choose, Func<T, Action?> leave) where T : class
    {
        open();
        // The screen must be there right after opening. The chosen callback may be null, for a
        // button that does nothing now, and then the visit goes on without an action.
        choose(Current(screen)!)?.Invoke();
        TakeRewards();
        // The action may have closed the screen itself, so the model is read anew and the screen
        // is left only if it still stands.
        if (Current(screen) is { } stillOpen) leave(stillOpen)?.Invoke();
        if (Current(screen) != null) throw new InvalidOperationException($"{typeof(T).Name} cannot be left.");
    }
}
