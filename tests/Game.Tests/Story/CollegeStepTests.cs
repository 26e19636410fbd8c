/*
 * Runs single tutorial steps in a booted game and checks what they give, where the finger points,
 * and when a lesson waits, goes on or gives up. A test usually hands a short lesson to play.Teach,
 * moves through it with TapFinger, clicks or time, and reads the outcome from the services and
 * from IsTeaching. Members of steps are set by name through With. Many tests are about letters and
 * other dialogues, which have to keep out of rewards and choices and must not hold up a player who
 * starts a run; AskRookToSpeak and IsTalking serve several of these.
 */
using Engine.Loop;
using Engine.Ui;
using Lessons;
using R3;
using Talvik.Challenges;
using Talvik.Collection;
using Talvik.Counters;
using Talvik.Dialogue;
using Talvik.Fight;
using Talvik.Gacha;
using Talvik.Generation;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.Loot;
using Talvik.Parties;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Screens.Guidance;
using Talvik.Screens.Heroes;
using Talvik.Squad;
using Talvik.Tutorials;
using Talvik.UI;
using Talvik.Worlds;

namespace Game.Tests.Story;

/// <summary>The kinds of steps between runs that no authored lesson uses, and the edges of those that give.</summary>
public class CollegeStepTests
{
    [Fact]
    public void Gifts_make_up_for_what_is_missing_and_no_more()
    {
        using var play = Play.Boot();
        var (roster, bruna, kez) = (play.Service<CharacterService>(), play.Student("bruna"), play.Student("kez"));
        var realm = play.Asset<DungeonInstanceDefinition>("realms/haunted-house");
        roster.DebugModifyCharacterLevel(bruna, 3);
        play.Give("ticket", 5);
        // The steps run in this order on 5 tickets: the first demand for 3 is met already and adds
        // nothing, the demand for 7 adds 2. Adding up blindly would end at 15. Bruna is named
        // among the heroes to unlock although she is in the squad, which must not put her there
        // twice.
        play.Teach(
            new CheekyAwardLevelUpItemsStep().With("characterConfig", bruna).With("targetLevel", 5),
            new CheekyEnsureItemStep().With("item", new InventoryItemQuantity(play.Item("ticket"), 3)),
            new CheekyEnsureItemStep().With("item", new InventoryItemQuantity(play.Item("ticket"), 7)),
            new SetupAdvancedCombatStep().With("charactersToUnlock", new[] { kez, bruna }),
            new CheekyCompleteRealmQuestStep().With("dungeon", realm));

        while (roster.LevelUpCharacter(bruna)) play.Frame();
        // Level 5 with no notes left shows that the gift was just what the way from level 3 to 5
        // costs.
        Assert.Equal((5, 0, 7), (roster.State(bruna).Level, play.Held("level-notes"), play.Held("ticket")));
        Assert.Equal(["bruna", "pim", "odell", "kez"], play.Service<SquadService>().CurrentSquadCharacters.Select(hero => hero.Id));
        Assert.True(play.Service<DungeonService>().CanClaimRealmQuest(realm));
    }

    [Fact]
    public void The_finger_leads_through_a_brew_whose_wait_is_skipped_for_nothing()
    {
        using var play = Play.Boot();
        var (lab, recipe) = (play.Service<PotionCraftingService>(), play.Asset<PotionRecipe>("recipes/health"));
        lab.UnlockPotionRecipe(recipe, updateSave: false);
        foreach (string item in (string[])["ember", "dust"]) play.Give(item, 1);
        play.Give("coin", 30);
        // Both amounts are noted before the brew, so the checks below do not depend on what a new
        // player starts with.
        var (gems, potions) = (play.Held("gem"), play.Held("potion-health"));
        lab.CraftPotion(recipe, slotIndex: 0);
        lab.ShowPotionCrafting();
        play.For(0.5f);
        // The price has to be overridden before the step that skips the wait, or the tap would
        // cost gems. The override needs no tap of its own.
        play.Teach(new OverridePotionSkipCost().With("cost", 0), new CheekySkipBrewTimeStepObjective(), new ClaimPotionTutorialStepObjective());
        // The first tap ends the wait but hands out nothing yet; the potion comes with the second
        // tap, which claims it.
        play.TapFinger();
        Assert.Equal(potions, play.Held("potion-health"));
        play.TapFinger();
        Assert.Equal((gems, potions + 1), (play.Held("gem"), play.Held("potion-health")));
        Assert.False(play.IsTeaching());
    }

    [Fact]
    public void Whoever_comes_home_speaks_only_after_their_card_has_been_turned()
    {
        using var play = Play.Boot();
        var rewards = play.Service<RewardService>();
        // The reveal goes on until the player has seen the card, so it is not awaited: the test
        // has to act while the card is still up.
        rewards.Reveal(rewards.AwardItems([new ItemQuantity(play.Student("rook"), 20)], updateSave: false), cleared: true, hideOnComplete: true)
            .Detach();
        AskRookToSpeak(play);
        // Without this check the silence below would prove nothing, since the card might have gone
        // already.
        Assert.NotNull(rewards.ObserveCharacterTokenAwardModel().Now());
        Assert.False(IsTalking(play));
        rewards.HideRewardScreens();
        play.For(0.5f);
        Assert.True(IsTalking(play));
    }

    [Fact]
    public void Nobody_talks_into_the_choice_of_a_locker()
    {
        using var play = Play.Boot();
        var lockers = play.Service<GachaService>();
        lockers.ShowGachaScreen();
        AskRookToSpeak(play);
        play.For(0.5f);
        Assert.False(IsTalking(play));
        // The screen is closed by the callback of its own model, the one its button would use, and
        // then the held-back dialogue begins without a new request.
        lockers.ObserveGachaScreenModel().Now()!.DismissClicked!();
        play.For(0.5f);
        Assert.True(IsTalking(play));
    }

    [Fact]
    public void Nobody_talks_into_what_a_new_level_gives()
    {
        using var play = Play.Boot();
        var player = play.Service<IPlayerService>();
        // The level screen is opened through the nameplate, as a player would do it. The dialogue
        // is asked for afterwards, so it meets an open screen.
        player.ObservePlayerNameplateModel(clickable: true).Now()!.OnClicked!();
        AskRookToSpeak(play);
        play.For(0.5f);
        Assert.False(IsTalking(play));
        player.ObservePlaverLevelScreenModel().Now()!.OnDismissClicked!();
        play.For(0.5f);
        Assert.True(IsTalking(play));
    }

    [Fact]
    public void Nobody_talks_while_the_bell_rings_for_a_realms_new_level()
    {
        using var play = Play.Boot();
        var (realms, realm) = (play.Service<DungeonService>(), play.Asset<DungeonInstanceDefinition>("realms/haunted-house"));
        // The largest float fills the quest whatever its goal is, so the test does not depend on
        // the authored number.
        realms.DebugSetQuestProgress(realm, float.MaxValue);
        realms.ClaimRealmQuest(realm, callback: null);
        play.Ui.Click("reward-summary/stage/continue");
        AskRookToSpeak(play);
        play.For(0.5f);
        Assert.Contains("Realm level up!", play.Ui.Texts());
        // The wait ends as soon as somebody talks, and the next line looks at that very moment:
        // the text about the new level must have gone before the first word.
        play.Until(() => IsTalking(play), seconds: 4);
        Assert.DoesNotContain("Realm level up!", play.Ui.Texts());
    }

    [Fact]
    public void Whoever_goes_on_to_play_hears_a_letter_on_the_way()
    {
        using var play = Play.Boot();
        play.Teach(new ShowDialogueInHubTutorialStepObjective().With("dialogueGraph", play.Asset<DialogueGraph>("dialogues/house-letter")));
        play.For(0.5f);
        play.Ui.Click("signs/play");
        play.For(1);
        // Leaving for a run counts as finishing the step, yet the text stays to be read over the
        // preview of the realm.
        Assert.False(play.IsTeaching());
        Assert.NotNull(play.Service<LevelEntryService>().ObserveDungeonPreviewModel().Now());
        Assert.Contains(play.Ui.Texts(), static text => text.StartsWith("You have beaten the Landlord"));
    }

    /// <summary>The second one began between the college and the first room, where the squad stood and listened for ever.</summary>
    [Fact]
    public void Whoever_leaves_two_letters_unread_still_arrives_in_the_first_room()
    {
        using var play = Play.Boot();
        // Two letters in one lesson: when the first is given up by leaving, the second step
        // becomes current while the player is already on the way.
        play.Teach([.. new[] { "house-letter", "mountain-letter" }.Select(letter =>
            new ShowDialogueInHubTutorialStepObjective().With("dialogueGraph", play.Asset<DialogueGraph>("dialogues/" + letter)))]);
        play.For(0.5f);
        play.Ui.Click("signs/play");
        play.For(1);
        play.Service<LevelEntryService>().EnterDungeon(play.Service<DungeonService>().CurrentDungeon!);
        play.WaitFor(() => play.Service<IPartyService>().LocalPlayerPartyValue is { Members.Length: > 0 });
        // Foes in the room show that the squad has arrived and the fight can begin. No dialogue
        // may be open by then, not even the second letter.
        play.Until(() => play.Service<CombatService>().AliveEnemies.Any(), seconds: 20);
        Assert.False(IsTalking(play));
    }

    /// <summary>Players lost the end of a story because they had clicked beside it.</summary>
    [Fact]
    public void A_letter_is_read_to_its_end_whatever_the_player_opens_meanwhile()
    {
        // The save names the lessons already done and one completed run of the haunted house, so
        // the letter starts by itself; this test never calls Teach.
        using var play = Play.Boot(lessons: true, save: """
            { "enabled": true, "version": 1, "player": { "level": 2 }, "valueTracker": { "values": { "completeRealmHauntedHouse": 1 } },
              "tutorials": { "completedTutorials": ["opening-run", "skill-board", "nine-missing", "first-run", "first-homework"] } }
            """);
        play.Until(() => IsTalking(play), seconds: 5);
        play.Visit("tabs/heroes", settle: 8);
        Assert.False(play.IsTeaching()); // or nothing would call the player there
        Assert.DoesNotContain(play.Ui.Texts(), static text => text.StartsWith("You have beaten the Landlord"));

        // A reward now lies over the page. The letter may not show through it, and 8 seconds leave
        // it enough time to do so by mistake.
        play.Service<RewardService>().AwardAndShow([new(new Item(play.Asset<InventoryItemDefinition>("items/gem")), 1)]);
        play.For(8);
        Assert.Null(play.Ui.TryFind("dialogue/continue"));
        play.Ui.Click("reward-summary/stage/continue");
        play.Visit("tabs/college", settle: 1);
        // The expected lines are taken from the graph, so the letter has to be shown again from
        // its first line, although it had been open before the player went away.
        List<string> lines = [.. play.Asset<DialogueGraph>("dialogues/house-letter").Nodes.Select(static node => node.Text)];
        foreach (string line in lines)
        {
            // Each line has to be there after 4 seconds without a click and may give way only to
            // the button.
            play.For(4);
            Assert.Contains(line, play.Ui.Texts());
            play.Ui.Click("dialogue/continue");
        }
        Assert.False(IsTalking(play));
    }

    /// <summary>Players could not read what goods cost, and did not find the way back.</summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(2560, 1080)]
    public void A_letter_lies_over_nothing_that_can_be_read_or_pressed_on_any_page(int width, int height)
    {
        using var play = Play.Boot();
        // The size is set before the letter is shown, so that its place is worked out for this
        // screen.
        GameScreen.Size = new(width, height);
        play.Give("coin", 99_000);
        play.Teach(new ShowDialogueInHubTutorialStepObjective().With("dialogueGraph", play.Asset<DialogueGraph>("dialogues/house-letter")));
        play.For(1);
        List<string> covered = [];
        // A null way stands for the page on which the game starts. The second value says whether
        // the letter has room there; where it has none, its absence is the whole check.
        foreach (var (way, hasRoom) in ((string?, bool)[])[(null, true), ("tabs/heroes", false), ("tabs/shop", false), ("tabs/realms", false),
            ("pages/haunted-house/card", true)])
        {
            if (way != null) play.Visit(way, settle: 1);
            Assert.Equal(hasRoom, play.Ui.TryFind("dialogue/continue") != null);
            if (!hasRoom) continue;
            var paper = play.Ui.Find("dialogue/place/stage/box").Transform as UiRect;
            // What may not be covered is a usable control that is not part of the letter itself
            // and is narrower than 1000. Wider ones are left out of the comparison.
            covered.AddRange(play.Ui.Controls().Where(control => control.IsUsable && !control.Object.ToString()!.Contains("letters/")
                && control.Rect.Size.X < 1000 && Overlap(control.Rect, paper!)).Select(control => $"{way}: {control.Object}"));
            covered.AddRange(play.Ui.Proofread().Select(fault => $"{way}: {fault}"));
        }
        // The findings of the pages are collected and reported together, each with its way, so one
        // failure shows the whole extent.
        Assert.True(covered.Count == 0, string.Join('\n', covered));
        play.Service<CharacterService>().ShowUpgradeScreen(play.Student("dom")); // whose page has no room
        play.For(1);
        Assert.Null(play.Ui.TryFind("dialogue/continue"));

        static bool Overlap(UiRect one, UiRect other)
        {
            // Both rectangles are compared in world coordinates, because their local ones have
            // different origins. Two opposite corners are enough as long as nothing is rotated.
            var (low, high) = (one.ToWorld(new(one.LocalMin, 0)), one.ToWorld(new(one.LocalMin + one.Size, 0)));
            var (from, to) = (other.ToWorld(new(other.LocalMin, 0)), other.ToWorld(new(other.LocalMin + other.Size, 0)));
            // They overlap when they do so in both directions. Edges that merely touch do not
            // count: 100 to 200 and 200 to 300 are apart, since 200 is not greater than 200.
            return low.X < to.X && high.X > from.X && low.Y < to.Y && high.Y > from.Y;
        }
    }

    [Fact]
    public void Whoever_starts_a_run_while_somebody_speaks_still_gets_in()
    {
        using var play = Play.Boot();
        play.Visit("tabs/realms", settle: 1);
        play.Visit("pages/haunted-house/card", settle: 1);
        play.Teach(new ShowDialogueInHubTutorialStepObjective().With("dialogueGraph", play.Asset<DialogueGraph>("dialogues/house-letter")));
        play.For(0.5f);
        // Makes sure that the letter really is open when the run is started; otherwise the test
        // would not cover its case.
        Assert.True(play.IsTeaching());
        play.Ui.Click("squad/play");
        play.Until(() => play.Foes().Length > 0, seconds: 40);
    }

    [Fact]
    public void A_realm_is_shown_and_left_again_without_a_run()
    {
        using var play = Play.Boot();
        // This is the stream and not its value, so each Now() below reads the preview as it is at
        // that moment.
        var preview = play.Service<LevelEntryService>().ObserveDungeonPreviewModel();
        var prize = play.Asset<LootTableDefinition>("loot/lockers/first-locker");
        play.Teach(
            new ForceHubScreenStepObjective().With("screen", FrontEndScreenType.Dungeons),
            new HighlightRealmStep().With("worldToHighlight", play.Asset<WorldDefinition>("worlds/haunted-house")).With("delay", 0.6f),
            new OverrideDungeonRewardsStepObjective().With("completionRewards", prize),
            new CheekyClickDungeonButDontStartItTutorialStep().With("uiElementName", "preview_enter").With("delay", 0.6f));
        // One tap opens the preview. The step that swaps the reward needs no tap, so it is done as
        // well when the prize is compared.
        play.TapFinger();
        Assert.NotNull(preview.Now());
        Assert.Same(prize, play.Service<DungeonService>().CurrentDungeon!.CompletionRewards);
        // The second tap has to close the preview and end the lesson without starting a run, so
        // the place must still be the hub.
        play.TapFinger();
        play.For(1);
        Assert.Equal((null, "scenes/hub", false), (preview.Now(), play.Place.Name, play.IsTeaching()));
    }

    [Fact]
    public void A_paper_that_opens_over_the_target_has_all_clicks_until_it_is_put_away()
    {
        using var play = Play.Boot();
        var house = play.Asset<WorldDefinition>("worlds/haunted-house");
        // A full quest makes the paper about realm quests open when the player comes to the
        // realms, between the tap on the tab and the tap on the realm.
        play.Service<DungeonService>().DebugSetQuestProgress(house.DungeonDefinition!, float.MaxValue);

        play.Teach(new ForceRealmSelectionStep().With("realm", house));
        play.TapFinger(); // the tab
        play.For(1);
        Assert.Contains("Realm quests", play.Ui.Texts());
        // While the paper is open there is no target, so the lesson takes no clicks away from it.
        // The pupil then has to get through to the end by himself.
        Assert.Null(play.FingerTarget);
        new Pupil(play).PlayUntil(() => !play.IsTeaching());
    }

    [Fact]
    public void What_a_quest_pays_does_not_come_between_the_steps_that_lead_to_its_realm()
    {
        using var play = Play.Boot();
        var house = play.Asset<WorldDefinition>("worlds/haunted-house");
        play.Service<DungeonService>().DebugSetQuestProgress(house.DungeonDefinition!, float.MaxValue);

        // The quest is claimed by the first step, so in contrast to the test before no paper about
        // realm quests may open once the tab is tapped.
        play.Teach(new ClaimRealmQuestsStep(), new ForceRealmSelectionStep().With("realm", house));
        // The finger waits while the reward is on screen, and the second step points again only
        // when the summary has been put away.
        Assert.Null(play.FingerTarget);
        play.Ui.Click("reward-summary/stage/continue");
        play.For(3);
        play.TapFinger(); // the tab
        play.For(1);
        Assert.NotNull(play.FingerTarget);
        Assert.DoesNotContain("Realm quests", play.Ui.Texts());
    }

    [Fact]
    public void The_credits_end_the_story_when_the_player_closes_them()
    {
        using var play = Play.Boot();
        play.Teach(new ShowCreditsTutorialStepObjective());
        play.For(0.5f);
        Assert.Contains("The End", play.Ui.Texts());
        // The step lasts as long as the credits are open; no time limit of half a second or less
        // ends it, and closing the panel does.
        Assert.True(play.IsTeaching());

        play.Ui.Click("credits/panel/close");
        play.For(0.5f);
        Assert.DoesNotContain("The End", play.Ui.Texts());
        Assert.False(play.IsTeaching());
    }

    [Fact]
    public void The_finger_finds_a_hero_in_the_squad_screen()
    {
        using var play = Play.Boot();
        var pim = play.Student("pim");
        play.Service<SquadSelectionService>().ShowEditSquadScreen(null);
        play.Teach(
            new HighlightCharacterInEditScreenStep().With("characterToHighlight", pim).With("delay", 0.6f),
            new TapOnCharacterInEditSquadScreenStepObjective().With("characterConfig", pim));
        play.Until(() => play.Lessons().FingerPointer != null, seconds: 1);
        // The card is found by the place at which the finger points and then asked for its hero,
        // so pointing at a neighbour would be noticed.
        var target = play.Lessons().FingerPointer!.TargetScreenRect.Middle;
        Assert.Contains(play.Loop.Scenes.FindAll<SquadMemberSelectionPanelViewModel>(),
            card => card.Button.Rect.Contains(target) && card.Model!.Character.Name == "Pim");
        play.TapFinger();
        // Steps are counted from 0, so the tap on the highlighted card has led to the second step.
        Assert.Equal(1, play.Lessons().CurrentStep);
        Assert.NotNull(play.Lessons().FingerPointer);
        // The second step asks for a tap on Pim, but opening Bruna's page another way ends the
        // lesson too, instead of leaving it waiting behind that page.
        play.Service<CharacterService>().ShowUpgradeScreen(play.Student("bruna"));
        Assert.False(play.IsTeaching());
    }

    [Fact]
    public void A_list_moves_until_the_finger_can_point_at_its_target()
    {
        using var play = Play.Boot();
        var roster = play.Service<CharacterService>();
        // With each hero unlocked the list becomes as long as it can be, so some cards start
        // outside the part that can be seen.
        foreach (var hero in play.Assets.All<CharacterConfig>()) roster.FreeUnlockCharacter(hero);
        play.Service<FrontendNavigationService>().OpenScreen(FrontEndScreenType.Dungeons);
        play.For(1);
        foreach (var world in play.Assets.All<WorldDefinition>())
            AssertPointsAt(new HighlightRealmStep().With("worldToHighlight", world));
        play.Service<SquadSelectionService>().ShowEditSquadScreen(null);
        foreach (var hero in roster.AllStates.Keys)
            AssertPointsAt(new HighlightCharacterInEditScreenStep().With("characterToHighlight", hero));

        void AssertPointsAt(AbstractPointingStep step)
        {
            play.Teach(step);
            // A target appears only when it can be pointed at, so the list has 2 seconds to bring
            // it into view. No tap follows; the next call teaches another step.
            play.Until(() => play.FingerTarget != null, seconds: 2);
        }
    }

    [Fact]
    public void The_way_to_a_locker_leads_over_the_tab_and_the_building()
    {
        using var play = Play.Boot();
        play.Service<IPlayerService>().AddPlayerXp(110, updateSave: false);
        play.Service<HubService>().UnlockBuilding(HubBuilding.Gacha);
        play.Give("ticket", 1);
        play.Teach(
            new ForceFrontendScreenNoInteractionStep().With("screen", FrontEndScreenType.Collection),
            new ForceHubInteractionScreenStep().With("building", HubBuilding.Gacha),
            new ClaimGachaContainerStep().With("gachaContainer", play.Asset<GachaContainerDefinition>("lockers/star")).With("delay", 0.6f));
        // One tap for each step: the tab, the building and the locker.
        for (int taps = 0; taps < 3; taps++) play.TapFinger();
        Assert.False(play.IsTeaching());
        // The lesson ends with the claim, while the reward is still being shown.
        Assert.True(play.Service<GachaService>().ObserveRewardSequenceInProgress().Now());
    }

    [Fact]
    public void Whoever_gets_out_of_the_kit_bag_is_led_back_to_it_through_all_screens()
    {
        using var play = Play.Boot();
        play.Give("potion-health", 1);
        play.Teach(
            new ForceRealmSelectionStep().With("realm", play.Asset<WorldDefinition>("worlds/haunted-house")),
            new InteractWithUITutorialStepObjective().With("uiElementName", "preview_potions").With("delay", 0.6f),
            new EquipPotionTutorialStep().With("potionToEquip", play.Asset<PotionRecipe>("recipes/health")).With("delay", 0.6f),
            new InteractWithUITutorialStepObjective().With("uiElementName", "potions_confirm").With("delay", 0.6f));
        for (int taps = 0; taps < 3; taps++) play.TapFinger(); // the tab, the realm, the bag
        play.Until(() => play.Lessons().FingerPointer != null, seconds: 2);
        // The player goes back twice, out of the bag and out of the preview, though the lesson had
        // already passed the steps that led there.
        play.Ui.Get<Button>("kit-bag/back").Click();
        play.Service<LevelEntryService>().HideDungeonPreview();
        play.For(2);

        for (int taps = 0; taps < 4; taps++) play.TapFinger(); // the realm, the bag, the potion, which was packed already, and the button
        Assert.False(play.IsTeaching());
        // The tap on the potion that was packed takes it out again, which is why the slots are
        // empty at the end and not filled.
        Assert.True(play.Service<PotionsService>().AreSlotsEmpty);
    }

    [Fact]
    public void A_lesson_goes_on_when_no_hero_can_rise_and_gives_up_when_its_target_never_comes()
    {
        using var play = Play.Boot();
        // No hero is named, so the step looks for one who can rise. There is none, and the single
        // tap on the tab is enough to end the whole lesson.
        play.Teach(
            new ForceFrontendScreenNoInteractionStep().With("screen", FrontEndScreenType.Collection),
            new SelectCharacterCard().With("delay", 0.6f));
        play.TapFinger();
        Assert.False(play.IsTeaching());

        // The potion is to be tapped in a bag that nobody opens. The lesson still waits after 5
        // seconds and has given up after 15, so its patience ends somewhere between.
        play.Teach(
            new ForceFrontendScreenStep().With("screen", FrontEndScreenType.Collection),
            new EquipPotionTutorialStep().With("potionToEquip", play.Asset<PotionRecipe>("recipes/health")));
        play.For(5);
        Assert.True(play.IsTeaching());
        play.For(10);
        Assert.False(play.IsTeaching());
    }

    [Fact]
    public void The_finger_finds_a_hero_whom_the_album_did_not_show()
    {
        using var play = Play.Boot();
        var (bruna, roster, squad) = (play.Student("bruna"), play.Service<CharacterService>(), play.Service<SquadSelectionService>());
        var filter = play.Service<CharacterSortFilterService>();
        play.Service<FrontendNavigationService>().OpenScreen(FrontEndScreenType.Collection);
        // The album is turned to another tab and then filtered, so two things hide the card the
        // finger has to find.
        play.Service<CollectionService>().ObserveTabModel(CollectionTab.Summons).Now().OnClicked!();
        HideBruna();
        TeachToFindHer();
        AssertFingerFindsHer();

        squad.ShowEditSquadScreen(null);
        HideBruna();
        TeachToFindHer();
        play.For(1);
        // The filter is set once more after the lesson has begun, so clearing it only at the start
        // would not be enough.
        HideBruna();
        play.For(15); // longer than a lesson waits for a lost player
        // While the squad screen is open the lesson leaves the player's filter alone, and it does
        // not give up either. Only the way back to the album lets it go on.
        Assert.NotEqual(default, filter.Filter);
        squad.ObserveEditSquadModel().Now()!.OnBackClicked!();
        AssertFingerFindsHer();

        void HideBruna()
        {
            play.For(0.5f);
            // Picks the first role that is not Bruna's, which keeps her out whatever role she has.
            var others = new CharacterFilter { Role = Enum.GetValues<CharacterRole>().First(role => role != bruna.Role) };
            filter.ObserveCharacterFilterModel().Now().OnFilterChanged!(others);
        }

        void TeachToFindHer() => play.Teach(
            new ForceFrontendScreenStep().With("screen", FrontEndScreenType.Collection),
            new SelectCharacterCard().With("character", bruna).With("delay", 0.6f));

        void AssertFingerFindsHer()
        {
            play.TapFinger();
            Assert.Equal((false, "Bruna"), (play.IsTeaching(), roster.ObserveUpgradeScreenModel().Now()?.Character.Name));
            // Her page is closed again, so that the second round does not find it open from the
            // first.
            roster.ObserveUpgradeScreenModel().Now()!.OnDismissClicked!();
        }
    }

    [Fact]
    public void A_finished_challenge_is_claimed_by_its_button()
    {
        using var play = Play.Boot();
        var challenges = play.Service<DailyChallengeService>();
        var treasure = play.Asset<DailyChallenge>("challenges/treasure");
        // The counter is raised before the screen opens, so the challenge is finished when the
        // finger looks for its button.
        play.Service<ValueTrackerService>().UpdateValue("completeRoomTreasure", 100);
        challenges.ShowDailyChallengeScreen();
        play.Teach(new ClaimDailyQuestStep().With("delay", 0.6f));
        play.TapFinger();
        Assert.False(play.IsTeaching());
        play.For(0.5f); // the note drops first
        // The lesson is over with the tap, but the claim is entered a little later, which is why
        // half a second passes before this check.
        Assert.True(challenges.ObserveChallengeStates().Now()[treasure].Claimed);
    }

    [Fact]
    public void Each_ingredient_takes_a_tap_and_then_a_brew_is_awaited()
    {
        using var play = Play.Boot();
        var (lab, recipe) = (play.Service<PotionCraftingService>(), play.Asset<PotionRecipe>("recipes/health"));
        lab.ShowCraftingMinigame(recipe);
        play.Teach(
            new AddPotionIngredientsTutorialStepObjective().With("delay", 0.6f),
            new AwardPotionRecipeStep().With("potionRecipe", recipe),
            new AwardPotionIngredientsStep().With("potionRecipe", recipe),
            new CheekyHasPotionBrewingStep());
        // The lesson has to stay on step 0 until the last ingredient is in. The index is checked
        // before each tap, so a step that ended after the first one would be noticed.
        foreach (var _ in lab.ObserveCraftingMinigameModel().Now()!.Ingredients)
        {
            Assert.Equal(0, play.Lessons().CurrentStep);
            play.TapFinger();
        }
        play.For(0.2f);
        // The two steps that award the recipe and its ingredients need no tap and pass by
        // themselves, so the lesson now stands at the last one, index 3, until something is
        // brewing.
        Assert.Equal(3, play.Lessons().CurrentStep);
        lab.CraftPotion(recipe, 0);
        Assert.False(play.IsTeaching());
    }

    /// <summary>
    /// Puts up a dialogue of one line as a lesson of its own. Whether it is shown at once or held
    /// back depends on the screen that is open, which is what the callers test.
    /// </summary>
    private static void AskRookToSpeak(Play play) => play.Teach(
        new ShowDialogueInHubTutorialStepObjective().With("dialogueGraph", Teaching.Lines(play.Student("rook"), "I'm not back.")));

    /// <summary>
    /// Tells whether a dialogue is active now. A lesson can be running while its dialogue is held
    /// back, so this may differ from IsTeaching.
    /// </summary>
    private static bool IsTalking(Play play) => play.Service<DialogueService>().ObserveDialogueActive().Now();
}
