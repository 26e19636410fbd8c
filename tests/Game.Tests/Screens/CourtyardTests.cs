/*
 * Drives the game through its hub: buildings that open by level and click, the sign that names the
 * next thing to do, the moving view, tabs, level rewards and conditions. Most cases boot a Play of
 * their own, change the state through services or clicks, let time pass with For or Frame, and
 * then read labels or services. Where a case restarts the game, it asks for its services again
 * afterwards and checks what was kept. ToScreen and Drag turn points of the world into pointer
 * moves for the cases about the view.
 */
using Engine.Input;
using Engine.Tests;
using Engine.Ui;
using R3;
using Talvik.Common.Maths;
using Talvik.Common.Tween;
using Talvik.Conditions;
using Talvik.Gacha;
using Talvik.GameContexts;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Presentation.Cameras;
using Talvik.Presentation.Overworld;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Screens.Hub;
using Talvik.Screens.Widgets;
using Talvik.SkillTree;
using Talvik.UI;
using Talvik.Worlds;

namespace Game.Tests.Screens;

public class CourtyardTests
{
    /// <summary>
    /// A point in the world, not on the screen; ClickWorld takes it as it is.
    /// </summary>
    private static readonly Vector3 LabDoor = new(9, 2, 0.4f);

    [Fact]
    public void A_building_opens_with_the_level_and_one_click_and_stays_open()
    {
        using var play = Play.Boot();
        bool ready = false;
        // The subscription keeps ready at the latest answer of the condition, so the assertions
        // below need not ask again.
        using var condition = new BuildingUnlockedCondition().With("hubBuilding", HubBuilding.PotionCrafting)
            .ObserveConditionsMet().Subscribe(holds => ready = holds);
        Assert.Equal("Locker Hall Unlocks at player level 2", play.Ui.Read("labels/locker-hall"));
        Assert.Null(play.Ui.TryFind("potion-lab/bubble")); // one promise at a time
        play.ClickWorld(LabDoor);
        var bubble = play.Ui.Get<Refusal>("potion-lab/bubble").Rect;
        Assert.NotEqual(0, bubble.AnchoredPosition.X);
        Assert.Equal("Potion Lab Unlocks at player level 4", play.Ui.Read("labels/potion-lab"));

        play.For(4);
        Assert.Null(play.Ui.TryFind("potion-lab/bubble"));
        // The player starts at level 1, so this makes 2: enough for the locker hall, but the lab
        // still names level 4. The two levels added further down reach exactly 4.
        play.Service<IPlayerService>().DebugModifyPlayerLevel(1);
        play.For(1);
        Assert.Equal("Potion Lab Unlocks at player level 4", play.Ui.Read("labels/potion-lab"));
        play.Service<IPlayerService>().DebugModifyPlayerLevel(2);
        Assert.True(ready);
        play.For(1);
        play.ClickWorld(LabDoor);
        // The condition holds only from the moment the level is reached until the click: true at
        // level 4, false again once the lab has been opened.
        Assert.False(ready);

        // The lab was opened by a click before the restart. A label without the level shows that
        // this was saved.
        play.Restart();
        Assert.Equal("Potion Lab", play.Ui.Read("labels/potion-lab"));
        object? lab = null;
        using var screen = play.Service<PotionCraftingService>().CreatePotionCraftingScreenModel().Subscribe(model => lab = model);
        play.ClickWorld(LabDoor);
        Assert.NotNull(lab);

        // Level 3 is below what the lab asks for, and its state goes back to Locked although it
        // has been opened before. The state therefore depends on the level as well as on the
        // click.
        play.Service<IPlayerService>().DebugModifyPlayerLevel(-1);
        Assert.Equal(HubInteractionState.Locked, play.Service<HubService>().GetHubInteration(HubBuilding.PotionCrafting)!.InteractionState);
    }

    [Fact]
    public void One_thing_calls_at_a_time_in_words_and_what_can_be_fetched_goes_first()
    {
        using var play = Play.Boot();
        play.TeachSquad();
        play.Give("coin", 5000);
        play.Give("level-notes", 50);
        Assert.StartsWith("Level up", Call());
        var player = (PlayerService)play.Service<IPlayerService>();
        // Three more levels make 4, the level of the lab, so that the click on its door can open
        // it before anything is brewed.
        player.DebugModifyPlayerLevel(3);
        play.For(1);
        play.ClickWorld(LabDoor);
        foreach (string ingredient in (string[])["ember", "dust"]) play.Give(ingredient, 1);
        var lab = play.Service<PotionCraftingService>();
        lab.CraftPotion(play.Asset<PotionRecipe>("recipes/health"), slotIndex: 0);
        // The gems are there for SkipTimer, which finishes the potion without waiting for it.
        play.Give("gem", 100);
        lab.SkipTimer(0);
        Assert.Equal("Claim level reward", Call());
        // Levels count from zero here: the player at level 4 has 0, 1, 2 and 3 to claim. Were one
        // left out, the sign would go on asking for the reward and not get to the potion.
        for (int level = 0; level <= 3; level++) player.ClaimLevelRewards(level);
        Assert.Equal("Fetch your potion", Call());
        int potions = play.Held("potion-health");
        // Following the sign collects the potion itself, hence one more in the inventory without a
        // further click.
        play.Visit("signs/next", settle: 1);
        Assert.Equal(potions + 1, play.Held("potion-health"));
        play.Press("<Keyboard>/escape");
        // With rewards and potion gone the locker hall is next. It has been within reach since
        // level 2, so the earlier calls came before it by rank and not because it was closed.
        Assert.Equal("Open Locker Hall", Call());

        string Call()
        {
            // Lets the sign settle on the latest change before it is read.
            play.For(1);
            var badges = play.Loop.Scenes.FindAll<CtaViewModel>().Where(static badge => badge.Model is { Visible: true }).ToList();
            // Assert.All passes on an empty list, so without this line the check for quiet badges
            // could hold with no badge at all.
            Assert.NotEmpty(badges);
            Assert.All(badges, static badge => Assert.True(badge.IsQuiet));
            return play.Ui.Read("signs/next");
        }
    }

    [Fact]
    public void Whoever_clicks_just_as_the_next_thing_changes_gets_what_they_have_read()
    {
        using var play = Play.Boot();
        play.TeachSquad();
        play.Give("coin", 5000);
        play.Give("level-notes", 50);
        play.For(1);
        Assert.StartsWith("Level up", play.Ui.Read("signs/next"));
        ((PlayerService)play.Service<IPlayerService>()).DebugModifyPlayerLevel(1);
        // Long enough for the sign to show its new words, yet short enough for the click below to
        // count for the old ones. A longer wait would test something else.
        play.For(0.2f);
        Assert.Equal("Claim level reward", play.Ui.Read("signs/next"));
        play.Visit("signs/next");
        // The sign already speaks of the reward, but the click leads to the page of a hero, which
        // is where "Level up" pointed.
        Assert.NotNull(play.Ui.TryFind("hero/name"));
    }

    [Fact]
    public void Whoever_turns_back_before_a_run_is_where_they_came_from()
    {
        using var play = Play.Boot();
        play.TeachSquad();
        // Two different starting points are needed: with one alone, a dismissal that goes to a
        // fixed screen would pass as well.
        foreach (var screen in (FrontEndScreenType[])[FrontEndScreenType.Hub, FrontEndScreenType.Dungeons])
        {
            play.Service<FrontendNavigationService>().OpenScreen(screen);
            // This brings up the preview that is dismissed below. Without a preview the
            // null-forgiving reads would throw and fail the case.
            play.Service<WorldSelectionService>().ReturnToLastWorld();
            play.For(1);
            play.Service<LevelEntryService>().ObserveDungeonPreviewModel().Now()!.OnDismissClicked!();
            Assert.Equal(screen, play.Service<FrontendNavigationService>().ActiveScreen);
        }
    }

    [Fact]
    public void A_screen_that_opens_puts_away_the_pages_that_lie_over_it()
    {
        using var play = Play.Boot();
        var (lockers, heroes, skills) = (play.Service<GachaService>(), play.Service<CharacterService>(), play.Service<SkillTreeService>());
        lockers.ShowGachaScreen();
        heroes.ShowUpgradeScreen(play.Student("bruna"));
        skills.DisplaySkillTree(play.Student("bruna"));
        // Proves that all three pages were open; otherwise the nulls below would say nothing.
        Assert.All(Pages(), Assert.NotNull);
        play.Service<FrontendNavigationService>().OpenScreen(FrontEndScreenType.Hub); // it lies under them already
        Assert.All(Pages(), Assert.Null);

        // A function and not a stored array, because each call has to read the current models
        // anew, once before and once after the hub is opened.
        object?[] Pages() =>
            [lockers.ObserveGachaScreenModel().Now(), heroes.ObserveUpgradeScreenModel().Now(), skills.ObserveSkillTreeViewModel().Now()];
    }

    /// <summary>
    /// The two rows stand on either side of the limit: four pixels still click and open the hall,
    /// five move the view and leave the hall closed.
    /// </summary>
    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void A_press_that_moves_five_pixels_drags_the_view_instead_of_clicking(int pixels, bool clicks)
    {
        using var play = Play.Boot();
        play.Service<IPlayerService>().AddPlayerXp(110, updateSave: false); // the locker hall opens at the second level
        var focus = play.Find("focus").Transform;
        var before = focus.Position;
        Drag(play, ToScreen(play, new Vector3(-8, 1.5f, 4.6f)), new Vector2(pixels, 0));
        Assert.Equal(clicks, play.Service<HubService>().IsBuildingUnlocked(HubBuilding.Gacha));
        // A press is one or the other: when the hall opens, the focus has not moved at all, and
        // when the focus moves, nothing opens.
        Assert.Equal(clicks, focus.Position == before);
    }

    [Fact]
    public void The_grabbed_ground_stays_under_the_pointer_within_the_bounds_and_only_in_the_open_courtyard()
    {
        using var play = Play.Boot();
        var ground = new Vector3(0, 0, -5);
        var start = ToScreen(play, ground);
        Drag(play, start, new Vector2(120, 30));
        var moved = ToScreen(play, ground);
        // The ground may be off by less than one pixel, as its place goes from the screen to the
        // world and back.
        Assert.True(Vector2.Distance(start + new Vector2(120, 30), moved) < 1);

        // This way leads out of the bounds, and the view does not go even a part of it: the point
        // must stay exactly where it was.
        Drag(play, moved, new Vector2(450, 0));
        Assert.Equal(moved, ToScreen(play, ground));

        // The next drag goes back towards where the view came from, so the bounds cannot be what
        // stops it. Only the closed courtyard is left as the reason.
        play.Service<FrontendNavigationService>().OpenScreen(FrontEndScreenType.None);
        Drag(play, moved, new Vector2(-50, 0));
        Assert.Equal(moved, ToScreen(play, ground));
    }

    [Fact]
    public void The_camera_glides_to_a_point_unless_the_player_clicks()
    {
        using var play = Play.Boot();
        var camera = play.Find("rig").Get<CameraPanZoomControlled>()!;
        var focus = play.Find("focus").Transform;
        // The curve is linear, so the place at a given time can be worked out: after 0.1 of the
        // 0.4 a quarter of the way is done.
        var glide = new TweenParameters(TweenCurve.Linear, EaseEnd.In, duration: 0.4f, delay: 0);
        _ = camera.AutoPan(new Vector3(4, 0, 0), glide);
        play.For(0.5f);
        // The target had a height of 0, but the focus ends at 2.4: a glide moves it over the
        // ground and leaves its height alone.
        Assert.True(Vector3.Distance(new Vector3(4, 2.4f, 0), focus.Position) < 0.001f);

        _ = camera.AutoPan(Vector3.Zero, glide);
        play.For(0.1f);
        play.ClickWorld(new Vector3(3, 0, -4));
        play.For(0.5f);
        // The way back runs from 4 to 0, and a quarter of it ends near 3. Less than 3.5 shows that
        // the glide had begun, more than 1 that the click stopped it; undisturbed it would have
        // arrived at 0.
        Assert.InRange(focus.Position.X, 1, 3.5f);
    }

    [Fact]
    public void The_wheel_and_two_fingers_ask_for_zoom_and_the_finger_that_stays_drags_on()
    {
        using var play = Play.Boot();
        var input = play.Find("input").Get<OverworldInput>()!;
        List<float> zooms = [];
        int taps = 0, drags = 0;
        using var watch = Disposable.Combine(
            input.ZoomChange.Subscribe(zooms.Add), input.TappedPosition.Subscribe(_ => taps++), input.DragChange.Subscribe(_ => drags++));
        var first = ToScreen(play, new Vector3(0, 0, -5));
        play.Ui.MoveTo(first);
        GameInput.Current.Feed.Scroll(Vector2.UnitY);
        GameInput.Current.Feed.Press(ControlPaths.PointerButton);
        play.Frame();
        // The finger is put in its place before it presses, so that its arrival is no change of
        // distance.
        SecondFinger("position", first + new Vector2(100, 0));
        SecondFinger("press", Vector2.UnitX);
        SecondFinger("position", first + new Vector2(60, 0));
        // Exactly two entries: one from the wheel, and 40 from the fingers, which go from 100
        // pixels apart to 60. Neither the arrival nor the press of the second finger adds a third.
        Assert.Equal([1 / 3.6f, 40], zooms, (one, other) => MathF.Abs(one - other) < 0.001f);

        SecondFinger("press", Vector2.Zero);
        // Two pixels would still be a click for a single finger. After a pinch they count as a
        // drag, and letting go is no tap.
        play.Ui.MoveTo(first + new Vector2(2, 0));
        play.Ui.Release();
        Assert.Equal((0, 1), (taps, drags));

        // Each change gets a frame of its own, so that position and press are seen in the order in
        // which they are pushed. The first finger is the pointer, which stays pressed meanwhile.
        void SecondFinger(string control, Vector2 value)
        {
            GameInput.Current.Push("<Touchscreen>/touch1/" + control, this, value);
            play.Frame();
        }
    }

    [Fact]
    public void A_listener_of_the_controls_hears_each_phase_once_until_it_is_replaced()
    {
        using var game = new GameFixture();
        using var controls = new OverworldControls();
        ContactCounter first = new(), second = new();
        controls.Enable();
        controls.AddCallbacks(first);
        // Adding the same listener again must change nothing: the press reaches it twice, once for
        // each phase, and would reach it four times if it were listed double.
        controls.AddCallbacks(first);
        GameInput.Current.Push(ControlPaths.PointerButton, this, Vector2.UnitX);
        // The listener is replaced while the button is held, so the release goes to the second one
        // alone.
        controls.SetCallbacks(second);
        GameInput.Current.Push(ControlPaths.PointerButton, this, Vector2.Zero);
        Assert.Equal((2, 1), (first.Calls, second.Calls));
    }

    [Fact]
    public void A_button_leads_to_who_can_grow_and_a_rank_that_can_be_paid_goes_before_a_level()
    {
        using var play = Play.Boot();
        Assert.Equal("Teach Bruna", play.Ui.Read("signs/next"));
        play.TeachSquad();
        // With nothing to suggest the sign is gone altogether, not just empty.
        Assert.Null(play.Ui.TryFind("signs/next"));
        play.Give("level-notes", 1);
        Assert.StartsWith("Level up", play.Ui.Read("signs/next"));
        var characters = play.Service<CharacterService>();
        characters.AddTokens(play.Student("bruna"), 10, updateSave: false);
        characters.DebugModifyCharacterLevel(play.Student("bruna"), 1);
        // The note has not been spent, and still the sign turns from the level to the rank.
        Assert.Equal("Rank up Bruna", play.Ui.Read("signs/next"));
        play.Visit("signs/next");
        Assert.Contains("Tokens for the next rank", play.Ui.Texts());
    }

    /// <summary>Whoever takes over a friend's game reads first what it is about.</summary>
    [Fact]
    public void The_courtyard_says_who_is_still_missing_and_what_to_do_when_nobody_is()
    {
        using var play = Play.Boot();
        Assert.Equal("9 of 12 students are still out there", play.Ui.Read("signs/plan/aim"));
        var characters = play.Service<CharacterService>();
        // The list is fixed before anyone is freed, since freeing changes the very state the
        // filter reads. Leaving out the first of the nine keeps one student missing for the
        // wording in the singular.
        var missing = characters.AllCharacters.Where(hero => !characters.State(hero).Unlocked).ToList();
        foreach (var hero in missing.Skip(1)) characters.FreeUnlockCharacter(hero);
        Assert.Equal("One student is still out there", play.Ui.Read("signs/plan/aim"));
        characters.FreeUnlockCharacter(missing[0]);
        Assert.Equal("Repair the clock: Hour Hand in 4 quests", play.Ui.Read("signs/plan/aim"));
        Assert.Equal("Haunted House: Sweep Dust Bunnies 0/4", play.Ui.Read("signs/plan/text"));
    }

    /// <summary>Whoever has been elsewhere finds the way back to the story.</summary>
    [Fact]
    public void Play_leads_to_the_next_piece_of_the_clock_once_the_last_realm_has_none_left()
    {
        using var play = Play.Boot();
        var characters = play.Service<CharacterService>();
        // As long as a student is missing, the aim speaks of students and not of the clock.
        foreach (var hero in characters.AllCharacters.Where(hero => !characters.State(hero).Unlocked).ToList()) characters.FreeUnlockCharacter(hero);
        play.Service<IPlayerService>().DebugModifyPlayerLevel(4);
        var worlds = play.Service<WorldService>();
        Assert.True(worlds.UnlockWorld(worlds.NextWorld!, updateSave: false));
        var realms = play.Service<DungeonService>();
        // Four quests lead to the first piece. The check at the start of each round shows that the
        // story stays in the haunted house until the last of them is done, although the next world
        // is already open.
        for (int i = 0; i < 4; i++)
        {
            Assert.Equal("haunted-house", worlds.StoryWorld!.ID);
            realms.DebugIncreaseRealmLevel(realms.CurrentDungeon!);
        }
        Assert.Equal("Repair the clock: Minute Hand in 4 quests", play.Ui.Read("signs/plan/aim"));
        play.Ui.Click("signs/play");
        play.For(1);
        Assert.Equal("Crypt", play.Ui.Read("preview/title"));
    }

    [Fact]
    public void The_button_of_a_static_hub_leads_to_its_scene()
    {
        using var play = Play.Scene("tests/static-hub");
        play.Ui.Click("static-hub/play");
        // The change of scene takes an unknown number of frames, so this waits for something that
        // belongs to the new scene before looking for remains of the old one.
        play.WaitFor(() => play.Ui.TryFind("signs/nameplate") != null);
        Assert.Null(play.Ui.TryFind("static-hub"));
    }

    [Fact]
    public void The_shop_tab_waits_for_its_level()
    {
        using var play = Play.Boot();
        var navigation = play.Service<FrontendNavigationService>();
        var tab = (FrontendTabViewModel)navigation.TabViewModel(FrontEndScreenType.Shop)!;
        Assert.Contains("Unlocks at level 3", play.Ui.Read("tabs/shop"));
        Assert.False(tab.Button.IsUsable);

        // From level 1 to 3, just what the tab asks for.
        play.Service<IPlayerService>().DebugModifyPlayerLevel(2);
        play.Ui.Click("tabs/shop");
        Assert.Equal(FrontEndScreenType.Shop, navigation.ActiveScreen);
    }

    [Fact]
    public void The_college_tab_adds_up_only_the_counts_that_can_be_seen()
    {
        // The hidden 5 is left out and the badge without a number adds nothing: 2, not 7.
        Assert.Equal(2, FrontendTabViewModel.Combine([new(2), new(true), new(false) { Count = 5 }]).Count);
        // Visible badges without numbers give a visible badge with a null count, not a zero.
        Assert.True(FrontendTabViewModel.Combine([new(true), new(false)]) is { Visible: true, Count: null });
        Assert.False(FrontendTabViewModel.Combine([]).Visible);
    }

    [Fact]
    public void A_level_is_claimed_once_and_stays_claimed()
    {
        using var play = Play.Boot();
        int coins = play.Held("coin");
        // 110 points reach level 2, and the other 75 are what the nameplate shows out of 175.
        play.Service<IPlayerService>().AddPlayerXp(110 + 75, updateSave: true);
        Assert.Contains("75/175", play.Ui.Read("signs/nameplate"));
        play.Visit("signs/nameplate", settle: 0.5f);
        Assert.Null(play.Ui.TryFind("level-1/claim")); // it gives nothing
        // The second click comes before the reward has settled and must not pay again; the coins
        // counted after the restart would show 110 more instead of 55.
        play.Ui.DoubleClick("level-2/claim");
        play.For(0.5f);
        Assert.Equal("Coins x55, Gems x5", play.Ui.Read("level-track/banner"));

        play.Restart();
        Assert.Equal(coins + 55, play.Held("coin"));
        play.Visit("signs/nameplate", settle: 0.5f);
        Assert.Null(play.Ui.TryFind("level-2/claim"));
    }

    [Fact]
    public void Levels_stay_where_they_are_while_the_player_claims_one_after_the_other()
    {
        using var play = Play.Boot();
        // Level 10, so that there are rewards enough for the list to have something to move.
        play.Service<IPlayerService>().DebugModifyPlayerLevel(9);
        play.Visit("signs/nameplate", settle: 1);
        var next = play.Ui.Get<Button>("level-5/claim").Rect;
        // Kept from before the first claim, so that a small shift in each round cannot add up
        // unnoticed.
        var place = next.Centre;
        foreach (int level in (int[])[2, 3, 4])
        {
            play.Ui.Click($"level-{level}/claim");
            play.For(1);
            Assert.Equal(place, next.Centre);
        }
        for (int level = 5; level <= 10; level++) // the list follows whoever has claimed all that could be seen
        {
            play.Ui.Click($"level-{level}/claim");
            play.For(1);
        }
    }

    /// <summary>
    /// A difference of 0.00005 still counts as equal and 0.0002 no longer does. GreaterThan has no
    /// such margin: 1.00005 is already greater than 1.
    /// </summary>
    [Theory]
    [InlineData(Comparison.Equal, 1.00005f, true)]
    [InlineData(Comparison.Unequal, 1.00005f, false)]
    [InlineData(Comparison.Unequal, 1.0002f, true)]
    [InlineData(Comparison.GreaterThan, 1.00005f, true)]
    public void Conditions_tolerate_rounding_only_when_they_ask_for_equality(Comparison comparison, float value, bool holds) =>
        Assert.Equal(holds, GameConditionsHelper.CheckCondition(comparison, value, 1f));

    [Fact]
    public void Conditions_follow_what_the_player_owns()
    {
        using var play = Play.Boot();
        var bruna = play.Student("bruna");
        var locker = play.Asset<PremiumGachaContainerDefinition>("lockers/star");
        play.Service<IPlayerService>().AddPlayerXp(110, updateSave: false); // opens the locker hall
        List<bool> told = [];
        // All seven conditions must hold together. The first answer, false, arrives on
        // subscribing, and told then records what is sent after it.
        using var all = GameConditionsHelper.GetConditionsObservable(
        [
            new CharacterTokensCondition().With("characterConfig", bruna)
                .With("comparison", Comparison.GreaterOrEqualThan).With("amount", 10),
            new HasInventoryItemCondition().With("itemQuantity", new InventoryItemQuantity(play.Item("ember"), 2)),
            new GameStateCondition().With("sceneType", SceneType.HUB),
            new RewardSequenceFinishedCondition(), new PotionRewardFinishedCondition(),
            new CanClaimFreeContainerCondition(), new CanAffordGachaContainerCondition().With("gachaContainer", locker),
        ], allTrue: true, defaultValue: true).Subscribe(told.Add);

        play.Give("ember", 2);
        play.Service<InventoryService>().AddItem(locker.Cost, updateSave: false);
        play.Frame();
        play.Service<CharacterService>().AddTokens(bruna, 9, updateSave: false);
        // Nine of ten tokens: the ember and the price of the locker have arrived meanwhile, but an
        // answer that stays false is not sent again.
        Assert.Equal([false], told);
        play.Service<CharacterService>().AddTokens(bruna, 1, updateSave: false);
        Assert.Equal([false, true], told);
        // The with expression makes a changed copy, so the price of the locker itself stays as it
        // is. One unit less is enough to make it too dear.
        play.Service<InventoryService>().RemoveItem(locker.Cost with { Quantity = 1 }, updateSave: false);
        Assert.Equal([false, true, false], told);
    }

    /// <summary>
    /// Uses the camera as it stands at the moment of the call; once the view has moved, an earlier
    /// result no longer fits the same point.
    /// </summary>
    private static Vector2 ToScreen(Play play, Vector3 point) => play.Service<CameraService>().MainCamera!.View.ToScreen(point).AsVector2();

    private static void Drag(Play play, Vector2 from, Vector2 way)
    {
        play.Ui.MoveTo(from);
        GameInput.Current.Feed.Press(ControlPaths.PointerButton);
        // The press needs a frame of its own before the pointer moves, so that the way is measured
        // from where it began.
        play.Frame();
        play.Ui.MoveTo(from + way);
        play.Ui.Release();
        play.Frame();
    }

    /// <summary>
    /// Counts the first contact alone and fails on any other call, which also shows that the
    /// pointer button sets off nothing else.
    /// </summary>
    private sealed class ContactCounter : IPanZoomActions
    {
        public int Calls { get; private set; }

        public void OnTouchContact1(InputAction action) => Calls++;

        public void OnTouchContact2(InputAction action) => Assert.Fail("There is no second finger.");

        public void OnTouchPosition1(InputAction action) => Assert.Fail("Nothing has moved.");

        public void OnTouchPosition2(InputAction action) => Assert.Fail("Nothing has moved.");

        public void OnPanningDelta(InputAction action) => Assert.Fail("Nothing has moved.");

        public void OnMouseScroll(InputAction action) => Assert.Fail("The wheel was not turned.");
    }
}
