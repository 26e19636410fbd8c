/*
 * Leads a windowless game through its screens and calls back with a name whenever one is ready to
 * be looked at. A walk sets the player's stock with HoldOfEverything, opens a screen through its
 * service or by a click, and passes through Look and Click, which also let game time go by. The
 * game is shared by the walks, so stock, levels and unlocked recipes stay changed for whichever
 * comes next. Most walks therefore close what they opened, as later paths rely on the right screen
 * being there.
 */
using Engine.Content;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Challenges;
using Talvik.Counters;
using Talvik.Crafting;
using Talvik.DailyRewards;
using Talvik.Dialogue;
using Talvik.Gacha;
using Talvik.Host;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Screens.Economy;
using Talvik.Screens.Story;
using Talvik.Shop;
using Talvik.TowerTrials;
using Talvik.Tutorials;
using Talvik.UI;

namespace Game.Tests.Screens;

/// <summary>
/// Walks from the courtyard through the screens on which the player spends, brews and reads, in their poorest and richest states.
/// </summary>
/// <param name="look">Called with a name for each state, when the screen is at rest.</param>
internal sealed class ScreenTour(WindowlessGame game, Action<string> look)
{
    /// <summary>
    /// Rich is the number of coins, and a hundredth of it, 9,000, the number of gems. Hoard is the
    /// number of anything else.
    /// </summary>
    private const int Rich = 900_000, Hoard = 999;

    public void Lockers()
    {
        var gacha = game.Service<GachaService>();
        HoldOfEverything(0);
        gacha.ShowGachaScreen();
        Look("lockers-poor");
        // The stock changes while the screen is open, so this look also shows whether the screen
        // follows it.
        HoldOfEverything(Hoard);
        Look("lockers-rich");
        foreach (var locker in All<GachaContainerDefinition>())
        {
            gacha.ShowGachaPopupScreen(locker);
            Look($"odds-{Id(locker)}");
            Click("odds/panel/close");
        }
        Click("free/open");
        Look("locker-opening", after: 1.2f);
        LeaveRewards();
        // The free locker has just been opened, so this is the state in which it has to be waited
        // for.
        Look("lockers-recharging");
        Click("lockers/back");
    }

    public void Newcomers()
    {
        var rewards = game.Service<RewardService>();
        // Hero assets that lie in other folders are left out.
        foreach (var hero in All<CharacterConfig>().Where(static hero => hero.AssetName.StartsWith("characters/")))
        {
            rewards.ShowCharacterUnlockedScreen(hero, null);
            Look($"new-hero-{Id(hero)}", after: 2);
            Click("new-hero/stage/continue");
        }
        foreach (var summon in All<SummonAbility>())
        {
            rewards.ShowSummonUnlockedScreen(summon, null);
            Look($"new-summon-{Id(summon)}", after: 2);
            Click("new-summon/stage/continue");
        }
    }

    public void Shop()
    {
        HoldOfEverything(0);
        game.Service<FrontendNavigationService>().OpenScreen(FrontEndScreenType.Shop);
        Look("shop-poor");
        HoldOfEverything(Hoard);
        Look("shop-rich");
        // Two drags of 620 to the left, the second going on from where the first ended.
        for (int stretch = 1; stretch <= 2; stretch++)
        {
            game.Ui.Drag("shop/stage/shelves", new Vector2(-620, 0), frames: 30);
            Look($"shop-scrolled-{stretch}");
        }
        // Blocks until the first list of offers arrives, so one must be available upon
        // subscribing: no game time passes here.
        foreach (var offer in game.Service<ShopDefinition>().ObserveShopItems().FirstAsync().Result)
        {
            game.Service<ShopService>().ShowPurchaseConfirmation(offer);
            Look($"receipt-{offer.Id}");
            Click("receipt/close");
        }
        game.Service<FrontendNavigationService>().OpenScreen(FrontEndScreenType.Hub);
    }

    public void Lab()
    {
        var lab = game.Service<PotionCraftingService>();
        var recipes = All<PotionRecipe>();
        HoldOfEverything(0);
        lab.ShowPotionCrafting();
        Look("lab-empty");
        // Only after the look at the empty lab, as unlocked recipes cannot be taken back here. The
        // stock is still at zero, which makes the next state the poor one.
        lab.UnlockPotionRecipes(recipes, updateSave: false);
        lab.SelectPotion(recipes[^1]);
        Look("lab-poor");
        HoldOfEverything(Hoard);
        foreach (var recipe in recipes)
        {
            lab.SelectPotion(recipe);
            Look($"lab-{Id(recipe)}");
            // Only the first recipe is shown as new, so that both kinds of card are seen.
            lab.ShowPotionCraftedScreen(recipe, newPotion: recipe == recipes[0]);
            Look($"potion-card-{Id(recipe)}");
            Click("label/close");
        }
        // The second slot is needed to have two potions at once. Skipping the timer of the first
        // leaves one done and one still brewing in the same picture.
        lab.UnlockSlot(1);
        lab.CraftPotion(recipes[0], 0);
        lab.CraftPotion(recipes[0], 1);
        lab.SkipTimer(0);
        Look("lab-busy");
        Click("burners/burner");
        Look("lab-claimed");
        lab.ShowCraftingMinigame(recipes[0]);
        Look("brewing", after: 2);
        Click("ingredients/ingredient");
        Click("stage/light");
        Look("brewing-lit");
        Click("brewing/back");
        Click("lab/back");
    }

    public void KitBag()
    {
        HoldOfEverything(0);
        game.Service<PotionSelectionService>().ShowEditPotionScreen(null);
        Look("kit-bag-empty");
        HoldOfEverything(Hoard);
        // Lets the list take in the new stock, since the click needs an owned potion to be there.
        game.Frame();
        Click("list/owned-potion");
        Look("kit-bag-full");
        Click("kit-bag/back");
    }

    public void Bench()
    {
        HoldOfEverything(0);
        game.Service<CraftingService>().ShowCrafting();
        Look("bench-poor");
        game.Ui.Scroll("stage/jobs", -30);
        Look("bench-locked");
        // Comes after the look at the locked jobs, which the higher level may open. The level is
        // not lowered again.
        game.Service<IPlayerService>().DebugModifyPlayerLevel(20);
        HoldOfEverything(Hoard);
        foreach (var (number, job) in game.Ui.Find("stage/jobs/list").Children.Index())
        {
            job.Get<Button>()!.Click();
            Look($"bench-job-{number}");
        }
        Click("crafting/back");
    }

    public void Challenges()
    {
        Click("stickers/challenges");
        Look("challenges-open");
        var board = game.Ui.Find("stage/board").GetAbove<DailyChallengeScreenViewModel>()!;
        // Copied into an array, so that the two groups below stay the same while the challenges
        // change state.
        var today = game.Service<DailyChallengeService>().ObserveChallengeStates().FirstAsync().Result.Keys.ToArray();
        // Finishes two and leaves the others, so that done and open challenges are seen side by
        // side.
        foreach (var challenge in today[..2]) Finish(challenge);
        Look("challenges-done");
        foreach (var challenge in today[2..]) Finish(challenge);
        // Takes the first challenge until the list is empty. This ends only because a claimed one
        // leaves the list, and each claim opens a summary that has to be closed first.
        while (board.Model!.DailyChallenges is [var first, ..])
        {
            first.OnClaimClicked!();
            LeaveRewards();
        }
        Look("challenges-none");
        // The board is empty by now, so one of its notes is switched on again and filled by hand.
        // That way challenges that are not due today are seen too.
        var note = game.Ui.Find("board/notes/list").Children[0].Get<DailyChallengeViewModel>()!;
        note.Object.Active = true;
        game.Ui.Find("board/nothing").Active = false;
        foreach (var challenge in All<DailyChallenge>())
        {
            note.Model = new DailyChallengeModel
            {
                Objective = challenge.Description,
                Target = challenge.Objective.TargetValue,
                Rewards = []
            };
            Look($"challenge-{Id(challenge)}", after: 0.4f);
        }
        Click("challenges/back");

        // Sets the tracked value to the target itself, without playing for it.
        void Finish(DailyChallenge challenge) => game.Service<ValueTrackerService>()
            .UpdateValue(((DailyChallengeObjective)challenge.Objective).Key, challenge.Objective.TargetValue);
    }

    public void Gift()
    {
        game.Service<DailyRewardService>().ShowDailyRewardScreen();
        Look("gift-due", after: 0.6f);
        // No click lies between these two looks: the gift is claimed by itself as time goes on.
        Look("gift-claimed", after: 1.2f);
        game.For(1.5f);
        LeaveRewards();
        // Opened once more after the claim, to see the screen when the next gift is still to come.
        game.Service<DailyRewardService>().ShowDailyRewardScreen();
        Look("gift-later");
        Click("daily-gift/panel/close");
    }

    public void Tower()
    {
        game.Service<TowerTrialsService>().ShowTowerTrialsScreen(true);
        Look("tower");
        Click("tower/back");
    }

    public void Menus()
    {
        Click("screen/settings");
        Look("settings");
        Click("more/credits");
        Look("credits");
        Click("credits/panel/close");
        Click("settings/panel/close");
    }

    public void Lessons()
    {
        var lessons = game.Service<FtueService>();
        lessons.ShowComboFtuePopup();
        // The three pages follow each other in one popup, and each click on dismiss leads to the
        // next.
        for (int page = 1; page <= 3; page++) Dismiss($"combos-{page}");
        lessons.ShowPostFtuePopup();
        Dismiss("after-lessons");
        lessons.ShowEndGamePopup();
        Dismiss("not-here-yet");

        void Dismiss(string name)
        {
            Look(name);
            Click("panel/dismiss");
        }
    }

    /// <summary>Every line, also those that only certain squads get to hear.</summary>
    public void Dialogues()
    {
        foreach (var dialogue in All<DialogueGraph>())
        {
            game.Service<DialogueService>().SetDialogue(dialogue);
            game.For(0.3f);
            // The model becomes null when the dialogue is over, which ends the loop. Lines are
            // numbered from 1.
            for (int line = 1; game.Ui.Get<DialogueScreenViewModel>("dialogue").Model != null; line++)
            {
                // Every line takes two clicks, with the look in between. It is called directly,
                // without the wait in Look, so that the line is seen just as the first click
                // leaves it.
                game.Ui.Click("dialogue/continue");
                look($"dialogue-{Id(dialogue)}-{line}");
                game.Ui.Click("dialogue/continue");
            }
        }
    }

    /// <summary>
    /// The last part of the asset's path: "characters/rook" becomes "rook".
    /// </summary>
    private static string Id(Asset asset) => Path.GetFileName(asset.AssetName);

    /// <summary>
    /// Sorted by name, so that looks come in the same order every time and the first and last
    /// recipe in the lab are always the same ones.
    /// </summary>
    private List<T> All<T>() where T : Asset => [.. game.Assets.All<T>().OrderBy(static asset => asset.AssetName)];

    private void Look(string name, float after = 0.9f)
    {
        // Moves the pointer into the corner before waiting, so that nothing under the last click
        // still looks hovered.
        game.Ui.MoveTo(Vector2.Zero);
        game.For(after);
        look(name);
    }

    private void Click(string path)
    {
        game.Ui.Click(path);
        game.For(0.4f);
    }

    private void LeaveRewards()
    {
        // Waits up to 30 seconds, as other reward screens may run before the summary has its
        // button.
        game.Until(() => game.Ui.TryFind("reward-summary/stage/continue") != null, seconds: 30);
        game.For(2);
        Click("reward-summary/stage/continue");
    }

    /// <summary>Whoever holds anything holds far more coins and gems.</summary>
    private void HoldOfEverything(int count)
    {
        var inventory = game.Service<InventoryService>();
        foreach (var item in All<InventoryItemDefinition>())
        {
            // Zero comes first, so the poorest state has no coins or gems either.
            int wanted = count == 0 ? 0 : Id(item) switch { "coin" => Rich, "gem" => Rich / 100, _ => count };
            // Works from the difference, so it can be called on any stock: going from 999 to 0
            // gives -999 and removes 999, and an item already at its number is left alone.
            int more = wanted - inventory.GetItemQuantity(item);
            if (more > 0) inventory.AddItem(new(item, more), updateSave: false);
            if (more < 0) inventory.RemoveItem(new(item, -more), updateSave: false);
        }
    }
}
