/*
 * Checks the brewing of potions, both through the screens a player clicks and directly on
 * `PotionCraftingService`. Tests of screens start with `Play.Boot` and let time pass so that the
 * views can follow; tests of rules use `Play.Services` and call the service alone. Most begin with
 * `Stock`, which unlocks the health recipe and sets the amounts held, and then change single
 * amounts to reach a limit. A brew goes from an idle slot through a deadline to ready and is then
 * claimed, and the clock is moved by hand to get there. The hand-brewing game is separate from the
 * slots and reports its outcome through a callback.
 */
using Engine.Ui;
using R3;
using Talvik.Counters;
using Talvik.Potions;
using Talvik.Saves;
using Talvik.Screens.Economy;
using Talvik.Time;
using Talvik.UI;

namespace Game.Tests.Economy;

public sealed class PotionLabTests
{
    [Fact]
    public void A_potion_is_brewed_skipped_and_claimed_by_clicks()
    {
        using var play = Play.Boot();
        var lab = Stock(play);
        // Sets the amounts rather than adding to them, so 29 replaces the 1000 coins from `Stock`
        // and is one short of the price of 30.
        play.Hold(("coin", 29), ("gem", 1), ("potion-health", 0));
        lab.ShowPotionCrafting();
        play.For(0.5f);
        play.Visit("recipes/list/recipe");
        Assert.False(play.CanClick("recipe/brew"));
        Assert.Equal("Brew Coins missing", play.Ui.Read("recipe/brew"));

        play.Hold(("coin", 30));
        play.Visit("recipe/brew");
        // The brew took 30 coins and one of the two embers, and was counted once.
        Assert.Equal((0, 1, 1), (play.Held("coin"), play.Held("ember"), play.Counted(TrackerKeyConstants.CraftHealthPotion)));
        play.Visit("recipes/list/recipe");
        // Only one burner is open at first and it is now busy, so this reason is shown although
        // coins are missing too.
        Assert.Equal("No slots available", play.Ui.Read("recipe/brew"));

        Assert.Equal("Skip 1", play.Ui.Read("burner/skip"));
        // The same burner does a different thing with each click: this one pays the gem and ends
        // the wait, and the next one claims the potion.
        play.Visit("burners/burner");
        Assert.Equal((0, 0), (play.Held("gem"), play.Held("potion-health")));
        play.Visit("burners/burner");
        Assert.Equal(1, play.Held("potion-health"));
        Assert.Equal("+1 Health Potion", play.Ui.Read("potion-banner"));
        Assert.StartsWith("Empty", play.Ui.Read("burners/burner"));
        // The text has just been read from the screen, while the model behind it is already empty
        // again.
        Assert.Null(lab.ObserveNewPotionBanner().Now());
    }

    [Fact]
    public void Another_burner_is_paid_for_only_by_a_second_click()
    {
        using var play = Play.Boot();
        Stock(play).ShowPotionCrafting();
        play.Hold(("coin", 300));
        play.For(0.5f);
        // The numbers are the coins expected after each click: the first leaves all 300 and the
        // second spends them.
        foreach (int coins in (int[])[300, 0])
        {
            // Looked up again for each click, so the test does not depend on the first view still
            // being in place. Index 1 is the second burner.
            var burner = play.Loop.Scenes.FindAll<PotionCraftingSlotViewModel>()[1];
            play.Ui.ClickAt(play.Ui.PointOn(burner.Button)!.Value);
            play.For(1);
            Assert.Equal(coins, play.Held("coin"));
        }
    }

    [Fact]
    public void A_brew_goes_on_while_the_game_is_closed_and_turns_ready_before_the_players_eyes()
    {
        using var play = Play.Boot();
        var lab = Stock(play);
        lab.CraftPotion(Health(play), 0);
        lab.ObservePotionSlots().Now()[0].Deadline = play.Service<TimeService>().Now.AddHours(1); // minutes may pass while the game boots
        // 31 of the 60 minutes are then gone, about 0.52 of the bar. The range checked below is
        // wide because booting takes time as well.
        play.Restart(after: TimeSpan.FromMinutes(31));
        play.Service<PotionCraftingService>().ShowPotionCrafting();
        play.For(0.5f);
        Assert.InRange(play.Ui.Get<Image>("brewing/bar/fill").FillAmount, 0.5f, 0.99f);
        Assert.Contains("Health Potion", play.Ui.Read("recipes/list"));

        // Another 30 minutes make 61, just past the deadline, while the screen stays open.
        play.MoveClock(60 * 30);
        play.For(0.1f);
        Assert.Equal("Health Potion Ready Claim !", play.Ui.Read("burners/burner"));
    }

    [Theory]
    [InlineData(360, null, 3)]
    [InlineData(121, null, 2)]
    [InlineData(120, null, 1)]
    [InlineData(1, null, 1)]
    [InlineData(300, 0, 0)]
    [InlineData(0, 3, null)]
    public void A_skip_costs_a_gem_for_every_two_minutes_begun(int secondsLeft, int? lessonPrice, int? gems)
    {
        using var play = Play.Services();
        var lab = Stock(play);
        play.Hold(("cactus-flower", 1), ("homework", 1), ("snail", 1));
        lab.CraftPotion(play.Asset<PotionRecipe>("recipes/revive"), 0);
        lab.OverrideSkipCost(lessonPrice);
        // The revive potion brews for 360 seconds, so moving the clock by the difference leaves
        // exactly `secondsLeft`.
        play.MoveClock(360 - secondsLeft);

        Assert.Equal(gems, lab.GetSkipCost(0)?.Quantity);
        // A running brew asks for one reminder at the moment it ends; a finished one asks for
        // none.
        Assert.Equal(secondsLeft > 0 ? [secondsLeft] : [], lab.ScheduleNotifications().Select(reminder => reminder.DelayInSeconds));
    }

    [Fact]
    public void Nothing_is_taken_for_what_cannot_be_done()
    {
        using var play = Play.Services();
        var lab = Stock(play);
        // Each amount is just too small: 299 coins for a burner that costs 300, and no dust for
        // the brew. The embers stay at 2, so a brew that fails takes none of its ingredients.
        play.Hold(("coin", 299), ("gem", 0), ("potion-health", 0), ("dust", 0));
        lab.CraftPotion(Health(play), 0);
        lab.UnlockSlot(1);
        Assert.Equal((299, 2), (play.Held("coin"), play.Held("ember")));

        play.Hold(("dust", 2));
        // Of these five calls only the second does anything. The first names a locked burner, the
        // third a busy one, the skip has no gem to pay with and the claim comes too early. What is
        // left is 299 - 30 = 269 coins and one ember.
        lab.CraftPotion(Health(play), 1);
        lab.CraftPotion(Health(play), 0);
        lab.CraftPotion(Health(play), 0);
        lab.SkipTimer(0);
        lab.ClaimSlot(0);
        Assert.Equal((269, 1, 0), (play.Held("coin"), play.Held("ember"), play.Held("potion-health")));
    }

    [Fact]
    public void The_badge_calls_to_brew_and_then_counts_what_is_ready()
    {
        using var play = Play.Services();
        var lab = Stock(play);
        CtaModel badge = null!;
        using var watch = lab.ObserveCtaModel().Subscribe(model => badge = model);
        // Visible without a number means that a burner is free and something can be brewed; a
        // number counts finished potions.
        Assert.Equal((true, null), (badge.Visible, badge.Count));

        lab.CraftPotion(Health(play), 0);
        Assert.False(badge.Visible);
        // The 970 coins left pay for the burner and still cover a second brew, so the badge has a
        // reason to return.
        lab.UnlockSlot(1);
        Assert.True(badge.Visible);

        lab.CraftPotion(Health(play), 1);
        // 120 seconds finish both brews, and the badge shows their count once a frame has run.
        play.MoveClock(120);
        play.Frame();
        Assert.Equal(2, badge.Count);
    }

    [Fact]
    public void A_save_from_other_content_loads_what_still_exists()
    {
        using var play = Play.Services();
        var lab = play.Service<PotionCraftingService>();
        // "gone" stands for a recipe that the content no longer has, once as unlocked and once in
        // a burner. Health is stored with false and must still load as unlocked, so that value
        // does not mean locked.
        var saved = new PotionCraftingSaveData
        {
            UnlockedRecipes = new() { ["gone"] = false, ["health"] = false },
            PotionSlots = [new() { Unlocked = true, PotionId = "gone", BrewingFinished = DateTime.UtcNow }, new() { Unlocked = true }],
        };

        lab.LoadSaveData(new SaveData { PotionCraftingSaveData = saved });

        // The burner with the lost potion becomes free instead of being stuck. The save holds two
        // slots but three are loaded, and the third is locked and so not idle.
        Assert.Equal([true, true, false], lab.ObservePotionSlots().Now().Select(slot => slot.IsIdle));
        Assert.True(lab.IsRecipeUnlocked(Health(play)));
        // Expects one report for the recipe and one for the burner, and takes them off the list
        // while counting.
        Assert.Equal(2, play.Problems.RemoveAll(problem => problem.Contains("'gone'")));
    }

    [Fact]
    public void Brewing_by_hand_needs_every_ingredient_and_the_burner_and_ends_on_the_potions_card()
    {
        using var play = Play.Boot();
        var outcomes = new List<bool>();
        play.Service<PotionCraftingService>().ShowCraftingMinigame(Health(play), outcomes.Add);
        play.For(0.5f);
        var liquid = play.Ui.Get<Image>("cauldron/liquid");
        // Kept for comparison, as the liquid must still have this colour after the first
        // ingredient.
        var water = liquid.Colour;

        play.Ui.Click("ingredients/ingredient");
        play.For(0.3f);
        Assert.Equal(water, liquid.Colour);
        play.Ui.Find("stage/ingredients").Children[1].Get<Button>()!.Click();
        play.For(1.5f);
        // With both ingredients in, the liquid reaches the end of the recipe's colour range,
        // compared to three decimals.
        Assert.Equal(Health(play).CraftingMinigameColour.At(1).R, liquid.Colour.R, 3);
        // The ingredients alone are not enough; finishing also needs the flame.
        Assert.False(play.CanClick("stage/finish"));

        Assert.Null(play.Ui.TryFind("burner/flame"));
        play.Visit("stage/light");
        Assert.NotNull(play.Ui.TryFind("burner/flame"));
        play.Visit("stage/finish");
        // Success is reported only after the bottling, about which the callback hears within the
        // next second.
        Assert.Empty(outcomes);
        play.For(1);
        Assert.Equal([true], outcomes);
        Assert.Equal("New potion", play.Ui.Read("potion-card/panel/new"));
    }

    [Fact]
    public void Leaving_the_cauldron_while_it_bottles_reports_one_failure_and_the_next_brew_starts_cold()
    {
        using var play = Play.Boot();
        var (lab, outcomes) = (play.Service<PotionCraftingService>(), new List<bool>());
        lab.ShowCraftingMinigame(Health(play), outcomes.Add);
        play.For(0.5f);
        // Adds the ingredients through the model without waiting for any drop to land, so that
        // leaving can follow the finish at once.
        lab.ObserveCraftingMinigameModel().Now()!.Ingredients.ForEach(ingredient => ingredient.OnClicked!());
        play.Ui.Click("stage/light");
        play.Ui.Click("stage/finish");
        play.Ui.Click("brewing/back");
        // Two seconds are longer than a bottling takes, so a late success would show up as a
        // second outcome.
        play.For(2);
        Assert.Equal([false], outcomes);
        Assert.Null(lab.ObservePotionCraftedModel().Now());

        lab.ShowCraftingMinigame(Health(play));
        play.For(0.5f);
        Assert.Null(play.Ui.TryFind("burner/flame"));
        // Icons of the abandoned brew must not hang over the cauldron when the next one opens.
        Assert.All(play.Ui.Find("cauldron/drop").Children, icon => Assert.False(icon.Active));
    }

    [Fact]
    public void Every_recipe_has_its_potions_name_which_lessons_look_for_and_no_ingredient_twice()
    {
        using var play = Play.Services();
        Assert.All(play.Service<PotionRecipeDatabase>().GetAllContents(), recipe =>
        {
            Assert.Equal(recipe.Result.ItemName, recipe.Name);
            Assert.Distinct(recipe.Ingredients);
        });
    }

    private static PotionRecipe Health(Play play) => play.Asset<PotionRecipe>("recipes/health");

    /// <summary>The health recipe, and enough for two brews and a second burner.</summary>
    private static PotionCraftingService Stock(Play play)
    {
        var lab = play.Service<PotionCraftingService>();
        lab.UnlockPotionRecipe(Health(play), updateSave: true);
        play.Hold(("ember", 2), ("dust", 2), ("coin", 1000));
        return lab;
    }
}
