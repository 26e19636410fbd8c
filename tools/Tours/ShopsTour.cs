/*
 * Visits the places of the college where things are bought, made or given, one method after the
 * other. Most of them look once with empty pockets and once with full ones, which BeBroke and
 * BeRich bring about by setting the whole inventory. Each visit finds its own way in and goes back
 * at its end, so that the next can start from the college. Stops with a variant's name run through
 * all the definitions of a kind on one screen.
 */
using Engine.Ui;
using R3;
using Talvik.Challenges;
using Talvik.Counters;
using Talvik.DailyRewards;
using Talvik.Gacha;
using Talvik.Host;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.Loot;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Screens.Economy;
using Talvik.Shop;
using Talvik.Tutorials;

namespace Tours;

/// <summary>
/// Lockers, shop, lab, kit bag, bench, challenges, daily gift and tower: for a player without anything, and for a hoarder.
/// </summary>
public sealed class ShopsTour(WindowlessGame game, Action<string> look) : Tour(game, look)
{
    private const int Coins = 900_000, Gems = 9_000, Hoard = 999;

    public override void Walk()
    {
        // Level and buildings come first, because the visits enter through the bubbles of these
        // buildings.
        Game.Service<IPlayerService>().DebugModifyPlayerLevel(9);
        foreach (var building in (HubBuilding[])[HubBuilding.Gacha, HubBuilding.PotionCrafting, HubBuilding.TowerTrials])
            Game.Service<HubService>().UnlockBuilding(building);
        Game.For(1);
        VisitLockers();
        VisitShop();
        VisitLab();
        PackKitBag();
        VisitBench();
        ClaimChallenges();
        ClaimGift();
        Look("tower", "clock-tower/bubble");
        Pass("tower/back");
    }

    /// <summary>
    /// The purse changes while the hall stays open, so the stop for dear lockers shows the same
    /// screen with new prices in reach or out of it. The free locker is opened last, as it has to
    /// recharge afterwards.
    /// </summary>
    private void VisitLockers()
    {
        BeBroke();
        Look("lockers-first", "locker-hall/bubble");
        Pass("lockers/back");
        BeRich();
        Look("lockers", "locker-hall/bubble");
        BeBroke();
        Look("lockers-too-dear");
        BeRich();
        Look("odds", "paid-door/odds");
        foreach (var locker in Every<GachaContainerDefinition>())
        {
            Game.Service<GachaService>().ShowGachaPopupScreen(locker);
            LookAtVariant("odds", locker);
        }
        Pass("odds/panel/close");
        // Or somebody would come home out of the first one, which another tour shows.
        Game.Service<GachaService>().OverrideNextLootTable(Game.Asset<LootTableDefinition>("loot/lockers/first-locker"));
        Look("locker-opening", "free/open");
        LeaveRewards();
        Look("lockers-recharging");
        Pass("lockers/back");
    }

    private void VisitShop()
    {
        BeBroke();
        Look("shop-too-dear", "tabs/shop");
        BeRich();
        Look("receipt", "offer/buy");
        // Blocks until the first value is there. No frame runs meanwhile, so the items must be at
        // hand on subscribing.
        foreach (var offer in Game.Service<ShopDefinition>().ObserveShopItems().FirstAsync().Result)
        {
            Game.Service<ShopService>().ShowPurchaseConfirmation(offer);
            Look($"{VariantPrefix}receipt-{offer.Id}");
        }
        Pass("receipt/close");
        foreach (string stop in (string[])["shop-middle", "shop-end"])
        {
            // The second drag goes on from where the first has ended: 620 to the left, then 1240
            // in all.
            Game.Ui.Drag("shop/stage/shelves", new Vector2(-620, 0));
            Look(stop);
        }
        Pass("tabs/college");
    }

    private void VisitLab()
    {
        var (lab, recipes) = (Game.Service<PotionCraftingService>(), Every<PotionRecipe>());
        BeBroke();
        Look("lab-empty", "potion-lab/bubble");
        // Must follow the stop for the empty lab, which shows it without recipes.
        lab.UnlockPotionRecipes(recipes, updateSave: false);
        Game.For(1);
        Look("lab-too-dear", "recipes/list/recipe");
        BeRich();
        Look("potion-card", "recipe/picture/view");
        foreach (var recipe in recipes)
        {
            lab.ShowPotionCraftedScreen(recipe, newPotion: true);
            LookAtVariant("potion-card", recipe);
            Pass("label/close");
            lab.SelectPotion(recipe);
            LookAtVariant("lab", recipe);
        }
        // Two potions are brewed one right after the other, so a second one needs its slot before.
        lab.UnlockSlot(1);
        Pass("recipe/brew", "recipes/list/recipe", "recipe/brew", "recipes/list/recipe");
        Look("lab-ready", "burners/burner");
        Look("lab-claimed", "burners/burner");
        lab.ShowCraftingMinigame(recipes[0]);
        Look("brewing");
        Pass("ingredients/ingredient");
        Look("brewing-lit", "stage/light");
        Pass("brewing/back", "lab/back");
    }

    private void PackKitBag()
    {
        BeBroke();
        Game.Service<PotionSelectionService>().ShowEditPotionScreen(null);
        Look("kit-bag-empty");
        BeRich();
        Look("kit-bag", "list/owned-potion");
        Pass("kit-bag/back");
    }

    private void VisitBench()
    {
        BeBroke();
        Look("bench-too-dear", "stickers/workshop");
        Game.Ui.Scroll("stage/jobs", -30);
        Look("bench-locked");
        // Only after the locked jobs have been seen; a higher level opens them for the stops
        // below.
        Game.Service<IPlayerService>().DebugModifyPlayerLevel(20);
        BeRich();
        Look("bench-crafted", "stage/craft");
        // Index counts from 0, so the first job is called job-0.
        foreach (var (number, job) in Game.Ui.Find("stage/jobs/list").Children.Index())
        {
            job.Get<Button>()!.Click();
            Look($"{VariantPrefix}job-{number}");
        }
        Pass("crafting/back");
    }

    private void ClaimChallenges()
    {
        Game.Service<FtueService>().DebugCompleteTutorial(Game.Asset<TutorialDefinition>("tutorials/errands"));
        Game.Frame();
        Look("challenges", "stickers/challenges");
        // Copied into an array, so that fulfilling the challenges below can't disturb the loop
        // over them.
        var today = Game.Service<DailyChallengeService>().ObserveChallengeStates().FirstAsync().Result.Keys.ToArray();
        foreach (var challenge in today)
            Game.Service<ValueTrackerService>()
                .UpdateValue(((DailyChallengeObjective)challenge.Objective).Key, challenge.Objective.TargetValue);
        Look("challenges-done");
        // One note is borrowed to show the text of each challenge there is, not just today's. Its
        // own model is kept and put back before the claim, which needs the real challenge.
        var note = Game.Ui.Get<DailyChallengeViewModel>("note-1");
        var shown = note.Model;
        foreach (var challenge in Every<DailyChallenge>())
        {
            note.Model = new DailyChallengeModel
            {
                Objective = challenge.Description,
                Target = challenge.Objective.TargetValue,
                Rewards = []
            };
            LookAtVariant("challenge", challenge);
        }
        note.Model = shown;
        Look("challenges-claimed", "note-1/claim");
        LeaveRewards();
        Look("challenges-chest");
        LeaveRewards();
        Look("challenges-none");
        Pass("challenges/back");
    }

    /// <summary>
    /// Leaving the rewards takes the gift, so the same call shows the waiting state the second
    /// time.
    /// </summary>
    private void ClaimGift()
    {
        Game.Service<DailyRewardService>().ShowDailyRewardScreen();
        Look("gift-due");
        LeaveRewards();
        Game.Service<DailyRewardService>().ShowDailyRewardScreen();
        Look("gift-later");
        Pass("daily-gift/panel/close");
    }

    /// <summary>
    /// Rewards come in at their own pace: this waits up to 30 seconds for the button, then lets the
    /// screen come to rest before it clicks.
    /// </summary>
    private void LeaveRewards()
    {
        Game.Until(() => Game.Ui.TryFind("reward-summary/stage/continue") != null, seconds: 30);
        Game.For(RestTime);
        Pass("reward-summary/stage/continue");
    }

    private void BeBroke() => HoldOfEach(static _ => 0);

    private void BeRich() => HoldOfEach(static item => item switch { "items/coin" => Coins, "items/gem" => Gems, _ => Hoard });

    /// <summary>
    /// Brings each item to the wanted count by its difference. With 12,380 coins and 900,000
    /// wanted, 887,620 are added; with 999 of something and 0 wanted, 999 are removed. An item that
    /// has its count already is left alone. The frame at the end lets an open screen take up the
    /// change.
    /// </summary>
    private void HoldOfEach(Func<string, int> count)
    {
        var inventory = Game.Service<InventoryService>();
        foreach (var item in Every<InventoryItemDefinition>())
        {
            int more = count(item.AssetName) - inventory.GetItemQuantity(item);
            if (more > 0) inventory.AddItem(new(item, more), updateSave: false);
            if (more < 0) inventory.RemoveItem(new(item, -more), updateSave: false);
        }
        Game.Frame();
    }
}
