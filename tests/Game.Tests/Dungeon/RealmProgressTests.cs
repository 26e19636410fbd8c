/*
 * Checks how realm quests, world unlocking, the realm preview and summon selection behave
 * together, by playing the game through `Play`. A test boots its own game, sets the scene through
 * services and their debug methods, then lets time pass with `play.For` and compares service state
 * or the text on screen. Time has to pass between an action and its check, because screens and
 * saved progress follow an action with a delay. Tests that watch a stream subscribe before they
 * act and keep the latest model in a local. `House` and `Click` are the shared helpers; no state
 * is shared between tests.
 */
using Engine.Ui;
using R3;
using Runs;
using Talvik.Chests;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Generation;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Quests;
using Talvik.Rewards;
using Talvik.Run;
using Talvik.Scenes;
using Talvik.Screens.Widgets;
using Talvik.Squad;
using Talvik.Summons;
using Talvik.Tutorials;
using Talvik.UI;
using Talvik.Worlds;

namespace Game.Tests.Dungeon;

public class RealmProgressTests
{
    /// <param name="cleared">Nothing if the game is closed in the middle of the run.</param>
    [Theory]
    [InlineData(true, false, 3)]
    [InlineData(false, false, 3)]
    [InlineData(false, true, 0)]
    [InlineData(null, false, 3)]
    [InlineData(null, true, 0)]
    public void What_a_run_brought_for_the_quest_outlasts_the_game(bool? cleared, bool discardsOnFailure, float kept)
    {
        using var play = Play.Boot();
        var (dungeons, house) = (play.Service<DungeonService>(), House(play));
        // Two raises bring the realm to evolution level 2, which the tuple at the end expects
        // unchanged: filling a quest does not raise the level by itself.
        dungeons.DebugIncreaseRealmLevel(house);
        dungeons.DebugIncreaseRealmLevel(house); // borrow three embers
        // Set before the run starts, so that the run is judged by this rule when it ends, is lost
        // or is cut off.
        dungeons.GetCurrentQuest(house)!.DiscardProgressOnFailure = discardsOnFailure;
        dungeons.DungeonStarted(house);
        // The two finds of embers make 8, yet at most 3 are expected in the end: progress stops at
        // the quest's target.
        foreach (string item in (string[])["ember", "dust", "ember"])
            play.Service<ChestService>().LootCollected(new ItemQuantity(play.Asset<InventoryItemDefinition>($"items/{item}"), 4));
        play.For(0.1f);
        // During a run the finds are held back from the stored progress. They are credited when
        // the run finishes or, if the game was closed, by the time it has started again.
        Assert.Equal(0, dungeons.GetDungeonState(house).QuestProgress);

        // With null nothing finishes the run, so the restart falls into the middle of it. Such a
        // run is treated like a lost one: 3 embers stay, or 0 if the quest discards progress on
        // failure.
        if (cleared is { } isWon) dungeons.DungeonFinished(isWon);
        play.Restart();

        // Service and realm are asked for again after the restart, so that the values come from
        // the new game and not from objects of the old one.
        var state = play.Service<DungeonService>().GetDungeonState(House(play));
        // The attempt was counted at the start, so it is 1 even for an interrupted run, while a
        // completion is counted for a win alone.
        Assert.Equal((kept, 2, 1, cleared == true ? 1 : 0), (state.QuestProgress, state.EvolutionLevel, state.AttemptsThisEvolution,
            state.TimesCompleted));
        Assert.Equal(state.TimesCompleted, play.Service<ValueTrackerService>().GetValue("completeRealmHauntedHouse"));
    }

    [Fact]
    public void A_room_counts_once_and_the_tracker_knows_the_quest_only_where_it_can_be_furthered()
    {
        using var play = Play.Boot();
        var (dungeons, encounters, house) = (play.Service<DungeonService>(), play.Service<EncounterService>(), House(play));
        dungeons.DebugIncreaseRealmLevel(house); // open the treasure room
        // With a target of 2, one counted room reads "1/2". Were both chests below counted, the
        // text would read "2/2".
        dungeons.GetCurrentQuest(house)!.TargetValue = 2;
        HudQuestTrackerModel? tracker = null;
        // Subscribed before the run starts, so that `tracker` holds the newest model at each
        // check.
        using var watching = play.Service<QuestService>().ObserveCurrentRealmQuestModel().Subscribe(model => tracker = model);
        encounters.SetEncounter(house.Encounter, startNewEncounter: true);
        dungeons.DungeonStarted(house);
        // The entrance is completed first: its model must say that there is no quest here,
        // although the realm has an open one.
        encounters.SetEventCompletion(true);
        Assert.False(tracker!.HasQuest);

        // The treasure room lies two transitions behind the entrance. No new encounter is started,
        // so the run goes on.
        encounters.SetEncounter(house.Encounter.Transitions[0].Transitions[0], startNewEncounter: false);
        encounters.SetEventCompletion(true);
        Assert.Equal(("Clear a treasure room", "0/2"), (tracker.Objective, tracker.ProgressText)); // its guard has fallen, no more
        var chests = play.Service<ChestService>();
        // Two chests are opened in the same room, and the room must still count once.
        for (int i = 0; i < 2; i++) chests.ChestOpened(chest: null, default);
        Assert.Equal("1/2", tracker.ProgressText);
    }

    [Fact]
    public void Rooms_say_that_they_count_for_a_quest_that_collects()
    {
        using var play = Play.Boot();
        var (dungeons, house, ember) = (play.Service<DungeonService>(), House(play), play.Asset<InventoryItemDefinition>("items/ember"));
        dungeons.DebugIncreaseRealmLevel(house);
        dungeons.DebugIncreaseRealmLevel(house); // three embers
        // Loot has to be rolled before the rooms are compared, since the expected list is worked
        // out from what their rewards contain.
        house.PrerollLoot();
        List<EncounterConfig> rooms = [house.Encounter];
        // Walks the graph of rooms breadth first. The list grows while the loop reads its count,
        // and `Except` leaves out rooms already listed, so paths that meet again do not add a room
        // twice and the loop ends. `ToList` finishes the query before the list it reads is
        // changed.
        for (int i = 0; i < rooms.Count; i++) rooms.AddRange(rooms[i].Transitions.Except(rooms).ToList());
        var marked = rooms.FindAll(static room => room.IsQuestRoom);
        // Without this the comparison below would also pass if no room were marked and none held
        // an ember.
        Assert.NotEmpty(marked);
        // Both lists are filtered from `rooms` and so share its order. A room without loot gives
        // null, which `== true` turns into "not marked".
        Assert.Equal(rooms.FindAll(room => room.EncounterReward.Loot?.Exists(loot => loot.Item.InventoryItem == ember) == true), marked);
    }

    [Fact]
    public void A_fulfilled_quest_is_handed_in_before_the_next_realm_opens()
    {
        using var play = Play.Boot();
        var coin = play.Asset<InventoryItemDefinition>("items/coin");
        // Noted before the reward, so that the check after the claim can ask for exactly 30 more,
        // whatever the player began with.
        int coins = play.Service<InventoryService>().GetItemQuantity(coin);
        play.Service<IPlayerService>().DebugModifyPlayerLevel(4);
        // Progress of 8 fulfils the first quest; the badge below then counts one reward to claim.
        play.Service<DungeonService>().DebugSetQuestProgress(House(play), 8);
        // The subscription delivers a value at once, which is why the count can be read without
        // letting time pass.
        CtaModel? badge = null;
        using var watching = play.Service<QuestService>().ObserveAnyQuestsCta().Subscribe(now => badge = now);
        Assert.Equal(1, badge!.Count);
        play.Service<FrontendNavigationService>().OpenScreen(FrontEndScreenType.Dungeons);
        play.For(2);
        Assert.Null(play.Ui.TryFind("quests/panel/close"));
        // The player's level has been raised already, but the crypt stays shut while the reward is
        // unclaimed.
        Assert.Contains("Unlocks at player level", play.Ui.Read("pages/crypt"));

        var claim = (UiRect)play.Ui.Find("plain/claim").Transform;
        // The resting place is noted before the click, because the shake can be seen only as a
        // distance from it.
        var rest = claim.AnchoredPosition;
        play.Ui.ClickAt(new Vector2(100, 15)); // where "College" can be seen below the folder
        // Short enough to catch the button in motion; the half second further down lets it settle
        // before it is clicked.
        play.For(0.05f);
        Assert.NotEqual(rest, claim.AnchoredPosition); // the button shakes: it is the way on
        play.For(0.5f);
        play.Ui.Click("plain/claim");
        play.For(3);
        Assert.Equal(coins + 30, play.Service<InventoryService>().GetItemQuantity(coin));
        Assert.Equal((true, null), (badge.Visible, badge.Count)); // nothing to claim, but the next quest is new
        play.Ui.Click("reward-summary/stage/continue");
        play.For(2);
        // Without a new realm to announce, the level-up is shown instead, as the test of the Play
        // button expects.
        Assert.DoesNotContain("Realm level up!", play.Ui.Texts()); // one piece of news at a time
        Assert.Contains("New realm!", play.Ui.Texts());
        Assert.Contains("Realm Level: 2 Clear a treasure room", play.Ui.Read("pages/haunted-house"));
        Assert.DoesNotContain("New!", play.Ui.Read("pages/haunted-house"));
        Assert.Contains("New!", play.Ui.Read("pages/crypt"));
        play.Ui.Click("open/enter");
        play.For(1);
        Assert.Equal("Crypt", play.Ui.Read("preview/title"));
        // Looking at the crypt and going back ends the announcement. The mark "New!" on its page
        // is checked after a run has started there.
        play.Ui.Click("preview/back");
        play.For(5);
        Assert.DoesNotContain("New realm!", play.Ui.Texts());
        play.Service<DungeonService>().DungeonStarted(play.Asset<DungeonInstanceDefinition>("realms/crypt"));
        play.For(0.1f);
        Assert.DoesNotContain("New!", play.Ui.Read("pages/crypt"));

        play.Restart();
        // The realm of the last run is still the current one after the restart, and the world that
        // comes after the crypt is next in line.
        Assert.Equal("crypt", play.Service<DungeonService>().CurrentWorld!.ID);
        Assert.Equal("frozen-mountain", play.Service<WorldService>().NextWorld!.ID);
    }

    [Fact]
    public void Who_clicks_Play_after_a_fulfilled_quest_is_paid_and_stands_before_the_next_run()
    {
        using var play = Play.Boot();
        play.Service<DungeonService>().DebugSetQuestProgress(House(play), 8);
        // A click on Play leads to the reward first, since a fulfilled quest is waiting, and after
        // it to the preview instead of straight into a run.
        play.Visit("play", settle: 1);
        play.Visit("reward-summary/stage/continue", settle: 1);
        Assert.Contains("Realm level up!", play.Ui.Texts());
        Assert.Equal("Haunted House", play.Ui.Read("preview/title"));
        // The claim has raised the realm from level 0 to 1.
        Assert.Equal(1, play.Service<DungeonService>().GetDungeonState(House(play)).EvolutionLevel);
        play.Visit("squad/play");
        Assert.True(play.Service<DungeonService>().IsInRun);
    }

    [Theory]
    [InlineData(4, "Quest done: Beat and snuff Candlewicks. New side path: The Attic")]
    [InlineData(0, "Quest done: Sweep Dust Bunnies")]
    public void The_rewards_of_a_quest_name_the_side_path_that_it_promised(int level, string reason)
    {
        using var play = Play.Boot();
        // Each pass moves on by one quest. Level 4 reaches the one that promises The Attic, while
        // level 0 makes no pass and keeps the first, which promises no path.
        for (int i = 0; i < level; i++) play.Service<DungeonService>().DebugIncreaseRealmLevel(House(play));
        // 50 is enough for either quest; for the first one, 8 already suffices in other tests.
        play.Service<DungeonService>().DebugSetQuestProgress(House(play), 50);
        play.Visit("play", settle: 1);
        Assert.Equal(reason, play.Ui.Read("reward-summary/reason"));
        Assert.Empty(play.Ui.ProofreadAtAllSizes());
    }

    [Fact]
    public void A_gift_that_falls_due_during_a_run_waits_for_the_quest_and_the_next_realm_for_the_gift()
    {
        using var play = Play.Boot();
        play.Service<FrontendNavigationService>().OpenScreen(FrontEndScreenType.Dungeons);
        var player = new RunPlayer(play);
        player.Enter(RunPlayer.Choose(play, "haunted-house", level: 0));
        // Tutorials, player level and quest are all changed while the run is on. Gift, reward and
        // new realm are therefore due together at the return, and the checks can tell in which
        // order they come.
        play.Service<FtueService>().DebugCompleteAlltutorials();
        play.Service<IPlayerService>().DebugModifyPlayerLevel(4);
        play.Service<DungeonService>().DebugSetQuestProgress(House(play), 8);
        play.Service<SceneLoaderService>().ChangeGameEnvironmentScene("scenes/hub", persistState: false);
        // Waits for the hub itself, then three seconds more, so that anything wrongly shown on
        // arrival would be visible.
        play.Until(() => player.IsHome, seconds: 20);
        play.For(3);
        Assert.DoesNotContain("New realm!", play.Ui.Texts());
        Assert.Null(play.Ui.TryFind("daily-gift/panel"));
        play.Ui.Click("plain/claim");
        play.For(3);
        // The reward summary is open now and the gift still has to wait; it comes within half a
        // second after the summary is closed.
        Assert.Null(play.Ui.TryFind("daily-gift/panel"));
        play.Ui.Click("reward-summary/stage/continue");
        play.For(0.5f);
        Assert.NotNull(play.Ui.TryFind("daily-gift/panel"));
        // A total of five seconds with the gift open must not unlock the crypt.
        play.For(4.5f);
        Assert.Contains("Unlocks at player level", play.Ui.Read("pages/crypt")); // it would open behind the gift
    }

    [Fact]
    public void Worlds_open_in_their_order_and_a_save_opens_none_that_its_level_forbids()
    {
        // The save contradicts the rules in three ways: the first world is locked, a later one is
        // open at player level 7, and "moon" is no world of the list that is expected. Loading
        // must come out with the haunted house alone.
        using var play = Play.Boot(save: """
            { "enabled": true, "version": 1, "player": { "level": 7 }, "worlds": { "worldStates": [
              { "id": "haunted-house", "locked": true }, { "id": "wild-desert", "locked": false }, { "id": "moon", "locked": false } ] } }
            """);
        var worlds = play.Service<WorldService>();
        Assert.Equal(["haunted-house"], worlds.WorldStates.Where(entry => !entry.Value.Locked).Select(entry => entry.Key.ID));
        // `ToList` makes the calls from left to right, and each sees what the former ones opened.
        // The frozen mountain is refused while the crypt is shut, then the crypt opens, then the
        // mountain does; the wild desert is refused even after that.
        Assert.Equal([false, true, true, false], ((string[])["frozen-mountain", "crypt", "frozen-mountain", "wild-desert"])
            .Select(name => worlds.UnlockWorld(play.Asset<WorldDefinition>($"worlds/{name}"), updateSave: false)).ToList());
    }

    [Fact]
    public void The_preview_leads_through_its_screens_and_into_the_run_that_it_showed()
    {
        using var play = Play.Boot();
        var house = House(play);
        play.Service<DungeonService>().DebugIncreaseRealmLevel(house);
        // A second foe of the same kind shows whether the preview merges them: the icons must be
        // distinct.
        house.DungeonData.Enemies.Add(play.Asset<EnemyConfig>("foes/sir-rattle")); // another one waits already
        Click(play, "tabs/realms", "pages/haunted-house/card");
        Assert.Distinct(play.Service<LevelEntryService>().ObserveDungeonPreviewModel().Now()!.Enemies.Select(static foe => foe.Icon));
        Assert.Contains("The Landlord", play.Ui.Read("realm/boss"));
        Assert.Contains("Unlock at realm level 6", play.Ui.Read("realm/paths"));
        Assert.Null(play.Ui.TryFind("preview-seat/seat/empty/plus")); // there is nobody else to take along
        Click(play, "foes/all");
        Assert.Contains("Enemy Lineup", play.Ui.Texts());
        Click(play, "lineup/panel/close", "paths/side-path-card");
        Assert.Contains("Always", play.Ui.Read("side-path/panel/list"));

        // Three clicks on the first seat empty the squad, and an empty squad cannot be confirmed.
        Click(play, "side-path/panel/close", "squad/edit", "slots/squad-seat/seat", "slots/squad-seat/seat", "slots/squad-seat/seat");
        Assert.False(play.Ui.Get<Button>("squad/stage/confirm").Interactable);
        // With one hero chosen the others are free again, so the preview now offers the plus that
        // was missing before.
        Click(play, "list/roster-card/card", "squad/stage/confirm");
        Assert.Single(play.Service<SquadService>().CurrentSquadCharacters);
        Assert.NotNull(play.Ui.TryFind("preview-seat/seat/empty/plus"));

        Click(play, "loadout/potion", "kit-bag/back", "preview-seat/seat", "hero/back");
        Click(play, "view/quests", "quests/panel/close");
        Assert.Null(play.Ui.TryFind("view/quests/badge"));

        // Kept before the run starts. `Assert.Same` then shows that the run uses the very rooms of
        // the preview and has not generated others.
        var shown = house.Encounter;
        // The double click must start one run, not two; the number of attempts below would give
        // that away.
        play.Ui.DoubleClick("squad/play");
        play.WaitFor(() => play.Place.Name == shown.Scene!.AssetName);
        Assert.Same(shown, play.Service<EncounterService>().CurrentEncounterValue);
        Assert.Equal(1, play.Service<DungeonService>().GetDungeonState(house).AttemptsThisEvolution);
        Assert.True(play.Service<DungeonThemeService>().GetThemeState(play.Asset<DungeonTheme>("themes/greenhouse")).Seen);
    }

    [Fact]
    public void Whoever_has_met_a_foe_reads_what_helps_against_it()
    {
        using var play = Play.Boot();
        var house = House(play);
        var foe = house.Encounter.Event!.AllEnemies().First();
        // For a foe not met yet the note has the rumour and the advice. Once its encounter was
        // triggered the advice stands alone.
        Assert.Equal($"{foe.Rumour}\n{foe.Advice}", Note());
        play.Service<EncounterService>().SetEncounter(house.Encounter, startNewEncounter: true);
        play.Service<EncounterService>().TriggerEvent();
        Assert.Equal(foe.Advice, Note());
        // Being wary adds a sentence of its own behind the advice.
        foe.IsWary = true;
        Assert.Equal($"{foe.Advice} Never falls for the same trick twice in a row.", Note());

        string Note()
        {
            // The boss is passed as the foe to show first, so the click on the desk has to bring
            // up the other one before its note is read.
            play.Service<LevelEntryService>()
                .ShowEnemyPreviewScreen([foe, house.DungeonData.Boss!], "Enemy Lineup", house.DungeonData.Boss!);
            play.For(0.5f);
            play.Ui.Click("lineup/panel/list/content/foe-desk");
            return play.Ui.Read("lineup/panel/board/slate/note");
        }
    }

    [Fact]
    public void The_board_shows_the_clique_of_the_one_foe_who_is_asked_about()
    {
        using var play = Play.Boot();
        // Picks one foe for each type, leaving out those without one, so that four boards with
        // different elements are compared.
        List<EnemyConfig> foes = [.. play.Assets.All<EnemyConfig>().Where(static foe => foe.StatsConfig?.Type != null)
            .DistinctBy(static foe => foe.StatsConfig!.Type)];
        Assert.Equal(4, foes.Count);
        foreach (var foe in foes)
        {
            play.Service<LevelEntryService>().ShowEnemyPreviewScreen(foes, "Enemy Lineup", foe);
            play.For(0.1f);
            var shown = play.Ui.Get<ElementIconPoolViewModel>("lineup/panel/board/slate/head/elements").Model;
            // `Assert.Single` fails if the elements of the other foes in the lineup are shown too,
            // and hands back the one that is there.
            Assert.Equal(foe.StatsConfig!.Type!.Name, Assert.Single(shown!).Name);
        }
    }

    [Fact]
    public void Each_foe_is_told_of_in_words_of_its_own_that_fit_on_the_board()
    {
        using var play = Play.Boot();
        // Configs that share a name count as one foe, whose words may be the same.
        List<EnemyConfig> foes = [.. play.Assets.All<EnemyConfig>().DistinctBy(static foe => foe.Name)];
        Assert.Distinct(foes.Select(static foe => foe.Rumour));
        Assert.Distinct(foes.Select(static foe => foe.Advice));
        foreach (var foe in foes)
        {
            // The first pass shows the longer note of an unmet foe. Raising its counter afterwards
            // makes the second pass show the note without the rumour, so both must fit.
            for (int met = 0; met < 2; met++)
            {
                play.Service<LevelEntryService>().ShowEnemyPreviewScreen([foe], "Boss", foe);
                play.For(0.1f);
                Assert.Empty(play.Ui.Proofread());
                play.Service<ValueTrackerService>().UpdateValue(TrackerKeyConstants.MeetFoe + foe.Name, 1);
            }
        }
    }

    [Fact]
    public void A_postcard_names_the_power_that_the_side_path_s_door_will_name()
    {
        using var play = Play.Boot();
        var desert = RunPlayer.Choose(play, "wild-desert", level: 2);
        var bus = play.Asset<DungeonTheme>("themes/lost-bus");
        // Levels are random, so they are generated anew until the strongest room of the theme is
        // weaker than the realm's recommended power. A missing room compares as false and leads to
        // another try; 200 tries bound the loop.
        for (int tries = 0; tries < 200 && !IsWeaker(desert.StrongestRoom(bus)); tries++) desert.ClearGeneratedLevel();
        var room = desert.StrongestRoom(bus)!;
        Assert.True(IsWeaker(room));
        // Only with a weaker room do the two numbers differ, so that the postcard can be seen to
        // use the room's.
        Assert.Equal(room.ThreatLevel, new BranchThemeInfoPopupModel(bus, desert, 1000, play.Service<RewardIconAssets>()).PowerLevel);

        bool IsWeaker(EncounterConfig? room) => room?.ThreatLevel < desert.DungeonData.RecommendedPowerLevel;
    }

    [Fact]
    public void A_postcard_promises_loot_only_where_the_next_run_has_some()
    {
        using var play = Play.Boot();
        var crypt = RunPlayer.Choose(play, "crypt", level: 5);
        var canteen = play.Asset<DungeonTheme>("themes/canteen");
        foreach (bool heals in (bool[])[true, false])
        {
            // Generates levels until the canteen heals, or does not, as this pass needs. The
            // assertion after it catches the case that 200 tries were not enough.
            for (int tries = 0; tries < 200 && crypt.HealsAt(canteen) != heals; tries++) crypt.ClearGeneratedLevel();
            Assert.Equal(heals, crypt.HealsAt(canteen));
            // The preview is shown again for each pass, because its cards are made for the level
            // generated last.
            play.Service<LevelEntryService>().ShowDungeonPreview(crypt, play.Asset<WorldDefinition>("worlds/crypt"));
            var card = play.Service<LevelEntryService>().ObserveDungeonPreviewModel()
                .Now()!.DungeonBranchThemes.Find(card => card.Name == canteen.Name)!;
            // Where the canteen heals, the card must show something other than the loot icon of
            // the theme; where it does not, exactly that icon. Both sides are true in the first
            // pass and false in the second.
            Assert.Equal(heals, card.FeaturedReward != canteen.FeaturedReward!.Icon);
        }
    }

    [Fact]
    public void Another_summon_comes_along_only_after_the_first_was_taken_off()
    {
        using var play = Play.Boot();
        var (summons, selection) = (play.Service<SummonService>(), play.Service<SummonSelectionService>());
        var all = summons.GetAllSummonAbilities();
        // The second summon stays locked, so that there is one to be skipped between two that can
        // be chosen.
        summons.UnlockSummon(all[0], updateSave: false);
        summons.UnlockSummon(all[2], updateSave: false);
        summons.SetPlayerSummon(all[0]);
        (SummonSelectionScreenModel? screen, SummonInfoScreenModel? info, int errors) = (null, null, 0);
        using var watching = Disposable.Combine(selection.ObserveSummonSelectionModel().Subscribe(model => screen = model),
            selection.ObserveSummonInfoModel().Subscribe(model => info = model), selection.ObserveEquipSummonError().Subscribe(_ =>
                errors++));
        selection.ShowSummonSelectionScreen(null);
        // The locked one comes last, which differs from the order in `all`, where it stands in the
        // middle.
        Assert.Equal([false, false, true], screen!.SummmonButtons.Select(button => button.Locked));

        // The first click asks for another summon while one is equipped and gives the one error.
        // The second takes that one off, and the third puts the other in its place. This is still
        // pending: the player's summon has not changed.
        foreach (int clicked in (int[])[2, 0, 2]) selection.SetPendingSummon(all[clicked]);
        Assert.Equal((1, all[0]), (errors, summons.PlayerSummon));
        selection.ShowSummonInfoScreen(all[0], canEquip: true, canViewLocked: false);
        info!.NextClicked!();
        Assert.True(info.Equipped); // the locked one between them was skipped
        // Going back is what turns the pending choice into the player's summon.
        screen.OnBackClicked!();
        Assert.Same(all[2], summons.PlayerSummon);
    }

    [Fact]
    public void A_game_leaves_nothing_of_its_own_in_the_asset_of_a_realm()
    {
        string? authored;
        using (var first = Play.Services())
        {
            var (dungeons, house) = (first.Service<DungeonService>(), House(first));
            // Read before the rewards are overridden, to have the realm's own value for the
            // comparison at the end.
            authored = house.CompletionRewards?.AssetName;
            dungeons.DebugIncreaseRealmLevel(house);
            dungeons.OverrideDungeonRewards(null);
            Assert.Equal(1, house.DungeonData.EvolutionLevel);
        }
        // Started after the first game was disposed, so a level or reward left in the realm's
        // asset would turn up here.
        using var second = Play.Services();
        Assert.Equal((0, authored), (House(second).DungeonData.EvolutionLevel, House(second).CompletionRewards?.AssetName));
    }

    /// <summary>
    /// Looks the realm up in the given game, so ask again after a restart or for a second game
    /// instead of keeping the result.
    /// </summary>
    private static DungeonInstanceDefinition House(Play play) => play.Asset<DungeonInstanceDefinition>("realms/haunted-house");

    /// <summary>
    /// Clicks the paths in order and waits 0.6 seconds after each, since a later path may exist
    /// only on the screen that an earlier click opens.
    /// </summary>
    private static void Click(Play play, params string[] paths)
    {
        foreach (string path in paths)
        {
            play.Ui.Click(path);
            play.For(0.6f);
        }
    }
}
