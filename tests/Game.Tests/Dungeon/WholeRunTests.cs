/*
 * Plays runs through a realm from the hub to the way home and checks what the player sees, pays
 * and keeps. Except for the seeded runs and the test that draws a map from bare configs, each test
 * boots a game of its own; Prepare then usually forms a strong squad on auto-play and picks the
 * Haunted House. A RunPlayer enters the realm, and the test waits for a moment in the run, steps
 * in there by a click, a key or a service call, and looks at the outcome. Faults, prices and
 * subscriptions have to be in place before Enter, since the run starts with it.
 */
using Engine.Cameras;
using Engine.Loop;
using R3;
using Runs;
using Talvik.Barks;
using Talvik.Counters;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Generation;
using Talvik.Inventory;
using Talvik.Map;
using Talvik.Navigation;
using Talvik.Potions;
using Talvik.Presentation.Cameras;
using Talvik.Presentation.Effects;
using Talvik.Presentation.Props;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Saves;
using Talvik.Scenes;
using Talvik.Screens.CombatHud;
using Talvik.Screens.Run;
using Talvik.Settings;
using Talvik.SkillTree;
using Talvik.Stats;
using Talvik.Time;

namespace Game.Tests.Dungeon;

public class WholeRunTests
{
    [Fact]
    public void Whatever_the_player_does_a_run_ends_at_home_and_pays_what_it_shows()
    {
        // Seeds 0, 1 and 2 give three different runs that can be repeated when one of them fails.
        foreach (int seed in Enumerable.Range(0, 3)) Assert.DoesNotContain(AnyRun.Wrong, AnyRun.Play(Play.Content, seed));
    }

    [Theory]
    [InlineData("a wrong door id", "Exit Transform missing on node main-exit")]
    [InlineData("a room that does not load", "Unable to load scene")]
    public void A_dead_end_leads_home_with_a_message_and_keeps_the_quests_progress(string fault, string logged)
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        var first = realm.Encounter;
        // Either fault is planted in the first room before the run starts: a door map that knows
        // only a "hatch", or a way on whose scene is missing.
        if (fault == "a wrong door id")
            first.DoorTransitionMapping = new() { [new RoomTransition { DoorId = "hatch" }] = first.Transitions[0] };
        else first.Transitions[0].Scene = null;
        player.Enter(realm);

        player.Until(() => play.Ui.Texts().Contains("The next room is missing"));
        float progress = play.Service<DungeonService>().ActiveRealmQuestProgress.Progress;
        player.Until(() => player.IsHome);

        // Without progress above zero, the comparison below would hold even if the quest had been
        // forgotten on the way home.
        Assert.NotEqual(0, progress);
        Assert.Equal(progress, play.Service<DungeonService>().GetDungeonState(realm).QuestProgress);
        // Single allows exactly one logged problem, so a dead end that is reported again and again
        // fails here.
        Assert.StartsWith(logged, Assert.Single(play.Problems));
        play.Problems.Clear();
    }

    [Fact]
    public void Whoever_closes_the_game_in_a_run_is_told_the_price_once()
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        var pause = play.Service<PauseService>();
        Assert.True(pause.Close());
        player.Enter(realm);
        player.Until(() => play.Service<EncounterService>().InEvent);

        // Close answers whether the game may close now. In a run the first try is refused and
        // shows the price, and the second goes through. Resuming makes the warning due again, so
        // the next try is refused once more, even with the pause screen already open.
        Assert.False(pause.Close());
        play.For(0.5f);
        Assert.Contains("Quit game", play.Ui.Read("pause/panel/quit"));
        Assert.Contains("the bag stays here", play.Ui.Read("pause/panel/quit"));
        Assert.True(pause.Close());
        play.Ui.Click("pause/panel/resume");
        play.For(0.5f);
        pause.ShowPauseScreen(); // whoever looks at it already is told, too
        play.For(0.5f);
        Assert.False(pause.Close());
        play.For(0.5f);
        Assert.Contains("Quit game", play.Ui.Read("pause/panel/quit"));
        play.Ui.Click("pause/panel/quit");
        Assert.True(play.Service<HostProgram>().IsQuitting);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_breaks_a_run_off_has_back_what_was_drunk_in_it(bool closes)
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        var tea = play.Asset<PotionItemDefinition>("items/potion-health");
        play.Service<InventoryService>().AddItem(new(tea, 2), updateSave: false);
        play.Service<PotionsService>().SetPotions([tea], triggerSave: false);
        int owned = Held();
        player.Enter(realm);
        player.Until(() => play.Service<EncounterService>().InEvent);
        play.Service<PotionsService>().UseCharge(tea);
        Assert.Equal(owned - 1, Held());

        // There are two ways to break off: by the quit button, with a walk back to the hub, or by
        // the restart below in the middle of the room.
        if (!closes)
        {
            play.Service<PauseService>().ShowPauseScreen();
            play.For(0.5f);
            play.Ui.Click("pause/panel/quit");
            play.WaitFor(() => play.Place.Name == "scenes/hub");
        }
        // The second restart, after a save, shows that the potion is given back only once: with 2
        // owned, 1 is left in the run, and then it is 2 after both restarts, not 3.
        for (int restarts = 0; restarts < 2; restarts++)
        {
            play.Restart();
            Assert.Equal(owned, Held());
            play.Service<SaveService>().Save();
        }

        // Asks for service and asset at each call, because the calls lie on both sides of a
        // restart.
        int Held() => play.Service<InventoryService>().GetItemQuantity(play.Asset<PotionItemDefinition>("items/potion-health"));
    }

    [Theory]
    [InlineData(0, 10, 20)]
    [InlineData(6, 40, 80)]
    public void Two_revives_are_paid_for_and_the_third_defeat_ends_the_run(int realmLevel, int price, int nextPrice)
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        for (int i = 0; i < realmLevel; i++) play.Service<DungeonService>().DebugIncreaseRealmLevel(realm);
        var gems = play.Asset<InventoryItemDefinition>("items/gem");
        var inventory = play.Service<InventoryService>();
        // 200 gems cover both revives even at the higher prices, 40 + 80 = 120.
        inventory.AddItem(new InventoryItemQuantity(gems, 200), updateSave: false);
        int owned = inventory.GetItemQuantity(gems);
        player.Enter(realm);
        var heroes = play.Party().Members;

        for (int defeats = 1; defeats <= 3; defeats++)
        {
            play.Until(() => play.Foes().Length > 0, seconds: 20);
            if (defeats > 1) play.For(6); // nothing hurts them at first
            play.Lose();
            // The first two defeats must lead to an offer and the third straight to the summary of
            // rewards, where the loop ends before it looks for a button to click.
            play.Until(() => play.Ui.TryFind(defeats < 3 ? "offer/revive" : "reward-summary") != null, seconds: 20);
            if (defeats == 3) break;
            play.For(0.5f);
            play.Ui.Click("offer/revive");
            Assert.All(heroes, static hero => Assert.False(hero.Stats.IsDead));
            // The sum paid so far grows from 10 to 30 at realm level 0, and from 40 to 120 at
            // level 6.
            Assert.Equal(owned - (defeats == 1 ? price : price + nextPrice), inventory.GetItemQuantity(gems));
            play.For(0.5f); // the offer fades out
            var eyes = play.Service<CameraSteps>();
            // After a revive the camera must be back with the party, within 10 units of the first
            // hero.
            Assert.True(Vector3.Distance(eyes.Focus, heroes[0].Transform.Position) < 10, $"{eyes.Main?.Object} looks at {eyes.Focus}");
        }
    }

    [Fact]
    public void A_party_that_falls_after_its_fight_stays_in_the_room_and_can_be_revived()
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        var encounters = play.Service<EncounterService>();
        player.Enter(realm);
        // Loot in the scene means that the fight is over and the chest is open, while the party is
        // still in the first room.
        player.Until(() => encounters.LootItemsInSceneValue > 0);
        // Piles of the same item are added up before the largest is taken: 30 and 20 of one item
        // are looked for as " x50".
        int most = realm.Encounter.EncounterReward.Loot!.GroupBy(static loot => loot.Item)
            .Max(static same => same.Sum(loot => loot.Quantity));
        player.Until(() => play.Ui.Texts().Exists(text => text.EndsWith($" x{most}"))); // told as it jumps out of the chest

        play.Lose();
        play.For(15);
        play.Ui.Click("offer/revive");

        // Fifteen seconds after the fall the party must still be in the room it fell in; only
        // after the revive does it move on.
        Assert.Equal(realm.Encounter, encounters.CurrentEncounterValue);
        player.Until(() => encounters.CurrentEncounterValue != realm.Encounter);
    }

    [Fact]
    public void The_preview_marks_the_same_two_cliques_as_strong_before_each_run_at_a_level()
    {
        using var play = Play.Boot();
        var cliques = play.Assets.All<ElementalType>();
        foreach (string name in (string[])["haunted-house", "crypt", "frozen-mountain", "wild-desert"])
        {
            for (int level = 0; level < 9; level++)
            {
                var realm = RunPlayer.Choose(play, name, level);
                // Twelve previews for each realm and level. Clearing the generated level first
                // makes each of them a new draw instead of the same one read twelve times. ToList
                // is needed because the query has this side effect: without it, each later look at
                // the names would generate the levels again.
                var strong = Enumerable.Range(0, 12).Select(_ =>
                {
                    realm.ClearGeneratedLevel();
                    var foes = realm.DungeonData.Cliques;
                    return string.Join(", ", cliques.Where(clique => foes.ModifierOf(clique) > 1).Select(clique => clique.Name));
                }).ToList();
                // One distinct answer with two names in it. A preview without any strong clique
                // fails as well, since splitting an empty text gives one part, not two.
                Assert.True(strong.Distinct().Count() == 1 && strong[0].Split(", ").Length == 2,
                    $"{name} {level}: {string.Join("; ", strong.Distinct())}");
            }
        }
    }

    [Theory]
    [InlineData("wild-desert", "Nerds")] // most foes are Rebels; a third are Nerds, who hit Athletes harder
    [InlineData("haunted-house", "")]
    public void A_clique_is_called_weak_only_where_most_foes_hit_it_harder(string name, string weak)
    {
        using var play = Play.Boot();
        var foes = RunPlayer.Choose(play, name, level: 0).DungeonData.Cliques;
        // A modifier below 1 marks a weak clique and 1 itself is neutral, so a realm without weak
        // cliques gives the empty text that its row expects.
        var against = play.Assets.All<ElementalType>().Where(clique => foes.ModifierOf(clique) < 1);
        Assert.Equal(weak, string.Join(", ", against.Select(static clique => clique.Name)));
    }

    [Fact]
    public void A_talk_before_a_fight_is_held_once_though_the_quest_goes_on_unless_another_follows_it()
    {
        const string another = "dialogues/crypt-nothing";
        using var play = Play.Boot();
        List<string> held = [];
        int[] heldAfterRun = new int[3];
        for (int run = 0; run < heldAfterRun.Length; run++)
        {
            var (player, _) = Prepare(play, level: 0);
            // Only before the third run is a successor set, on the very talk that the first run
            // held. It has to happen after the restart, so that the run about to start finds it.
            if (run == 2) play.Asset<DialogueGraph>(held[0]).NextTime = play.Asset<DialogueGraph>(another);
            // The end of a talk arrives as null and must not be counted. The list outlives the
            // restarts, so the counts add up over the runs.
            using var talks = play.Service<DialogueService>().ObserveDialogue.Subscribe(talk => held.AddRange(talk == null ? [] : [talk.AssetName]));
            player.Enter(RunPlayer.Choose(play, "crypt", level: 0));
            player.Until(() => play.Service<EncounterService>().InEvent);
            heldAfterRun[run] = held.Count;
            // The run ends without a victory, so the quest stays open and the next run could hold
            // the same talk again.
            play.Service<DungeonService>().DungeonFinished(cleared: false);
            play.Restart();
        }
        // The first run holds the talk, the second adds nothing, and the third adds the successor.
        Assert.Equal([1, 1, 2], heldAfterRun);
        Assert.Equal(another, held[^1]);
    }

    [Fact]
    public void The_first_fall_of_a_great_boss_is_spoken_of_before_its_chest_opens_and_later_ones_are_not()
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        string afterword = play.Asset<DialogueGraph>("dialogues/house-afterword").Nodes[0].Text;
        List<bool> heardBesideLoot = [];
        // Notes for each time the afterword is heard whether loot lay in the scene then. The
        // single false expected at the end says two things: it came before the chest opened, and
        // the second run did not bring it again.
        using var talks = play.Service<DialogueService>().ObserveDialogueScreenModel().Where(line => line?.SpeakerDialogue == afterword)
            .Subscribe(_ => heardBesideLoot.Add(play.Service<EncounterService>().LootItemsInSceneValue > 0));
        using var quick = play.WinAtOnce();
        for (int run = 0; run < 2; run++)
        {
            player.Enter(realm);
            player.Until(() => player.IsHome);
        }
        Assert.Equal([false], heardBesideLoot);
    }

    /// <summary>Whatever else the run has brought.</summary>
    [Fact]
    public void The_last_blow_of_the_story_wins_the_13th_hour_which_is_taken_out_of_its_bucket_there()
    {
        const string taking = "dialogues/desert-hour-taken";
        using var play = Play.Boot();
        var (player, _) = Prepare(play, level: 0);
        var realm = RunPlayer.Choose(play, "wild-desert", level: 6);
        DialogueGraph? talk = null;
        using var talks = play.Service<DialogueService>().ObserveDialogue.Subscribe(now => talk = now);
        using var quick = play.WinAtOnce();
        var (inventory, hour) = (play.Service<InventoryService>(), play.Asset<InventoryItemDefinition>("items/thirteenth-hour"));
        // The shortcut to this level has paid it already.
        inventory.RemoveItem(new InventoryItemQuantity(hour, inventory.GetItemQuantity(hour)), updateSave: true);

        player.Enter(realm);
        player.Until(() => talk?.AssetName == taking);
        // The place is noted as the talk begins. Two seconds later the hour must be more than 2
        // units away, and once the talk is over it must be gone from the scene.
        var inBucket = Hour()!.Transform.Position;
        play.For(2);
        Assert.True(Vector3.Distance(inBucket, Hour()!.Transform.Position) > 2);
        player.Until(() => talk == null);
        play.For(1);
        Assert.Null(Hour());
        player.Until(() => player.IsHome);
        Assert.Equal(1, inventory.GetItemQuantity(hour));

        player.Enter(realm); // whoever comes back finds the bucket empty
        // Waits for the last room with its event running, since an empty bucket means nothing
        // before the party stands in front of it.
        player.Until(() => play.Service<EncounterService>().CurrentEncounterValue is { IsLast: true } && play.Service<EncounterService>().InEvent);
        Assert.Null(Hour());

        // Only an active object counts, and two active ones at once would throw.
        TakenAlong? Hour() => play.Loop.Scenes.FindAll<TakenAlong>().SingleOrDefault(static thing => thing.Object.ActiveInScene);
    }

    [Theory]
    [InlineData("haunted-house")]
    [InlineData("crypt")]
    [InlineData("frozen-mountain")]
    [InlineData("wild-desert")]
    public void A_beaten_boss_lies_in_the_picture_for_as_long_as_it_talks(string realm)
    {
        using var play = Play.Boot();
        var (player, _) = Prepare(play, level: 0);
        // The afterword belongs to the last room of the layout, where the boss stands.
        var afterword = play.Asset<DungeonDefinition>($"layouts/{realm}").Rooms[^1].Afterword;
        DialogueGraph? talk = null;
        using var talks = play.Service<DialogueService>().ObserveDialogue.Subscribe(now => talk = now);
        using var quick = play.WinAtOnce();
        player.Enter(RunPlayer.Choose(play, realm, level: 0));
        player.Until(() => talk == afterword);
        // Eight seconds into the talk the boss must still be there and in view, not just at the
        // first word.
        play.For(8);
        var boss = play.Loop.Scenes.FindAll<BaseStats>().Single(static foe => EnemyConfig.Of(foe) is { IsBoss: true });
        var view = play.Service<CameraService>().MainCamera!.View;
        var seen = view.ToScreen(boss.Transform.Position);
        // Screen positions become shares of the viewport, so the limits hold at any size: 300
        // pixels from the left edge of a view 1000 wide is 0.3. The lower limit of 0.28 keeps the
        // boss clear of the text.
        Assert.InRange((seen.X - view.Viewport.Left) / view.Viewport.Width, 0.1f, 0.9f);
        Assert.InRange((seen.Y - view.Viewport.Bottom) / view.Viewport.Height, 0.28f, 0.95f); // above the words
        // Half a unit must lie between the boss's radius and the centre of each hero, so that
        // nobody stands inside the body.
        float body = boss.Object.Get<CharacterMovement>()!.Radius;
        Assert.All(play.Party().Members, hero => Assert.True(Vector3.Distance(hero.Transform.Position, boss.Transform.Position) > body + 0.5f,
            $"{hero.Config.Name} stands in {boss.Name}."));
    }

    [Fact]
    public void The_run_stands_still_while_its_quest_is_read_which_tells_where_to_look()
    {
        using var play = Play.Boot();
        var (player, _) = Prepare(play, level: 0);
        player.Enter(RunPlayer.Choose(play, "crypt", level: 0));
        // TryClick is the condition itself, so the click is tried again until the tracker can be
        // hit.
        play.Until(() => player.TryClick("hud/tracker"), seconds: 20);
        play.For(0.5f);
        // A time scale of 0 is what makes the run stand still; closing the folder must bring it
        // back to 1.
        Assert.Equal(("In fights all over this realm", 0f), (play.Ui.Read("folder/panel/tab"), GameTime.Scale));
        play.Ui.Click("folder/panel/close");
        play.For(0.5f);
        Assert.Equal(1, GameTime.Scale);
    }

    [Fact]
    public void A_talk_closes_the_page_that_nobody_could_close_below_it()
    {
        const string close = "element-chart/panel/close";
        using var play = Play.Boot();
        var (player, _) = Prepare(play, level: 0);
        bool talks = false;
        using var talk = play.Service<DialogueService>().ObserveDialogueActive().Subscribe(active => talks = active);
        player.Enter(RunPlayer.Choose(play, "crypt", level: 0));
        play.Until(() => player.TryClick("strength/power"), seconds: 20);
        play.For(0.1f);
        // The page has to be open before any talk starts, or its absence later would prove
        // nothing.
        Assert.False(talks);
        Assert.NotNull(play.Ui.TryFind(close));
        play.Until(() => talks, seconds: 30);
        play.For(0.5f);
        Assert.Null(play.Ui.TryFind(close));
    }

    [Fact]
    public void A_healing_room_raises_the_fallen_and_heals_the_wounded()
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        var encounters = play.Service<EncounterService>();
        var shrine = realm.Encounter;
        while (shrine.Type != EncounterType.Healing) shrine = shrine.Transitions[0];
        player.Enter(realm);
        play.For(1);
        var heroes = Array.ConvertAll(play.Party().Members, static hero => hero.Stats);
        heroes[0].Fell();
        heroes[1].Change(-heroes[1].Health / 2);
        // Read after the blow, as the base for the healing: a hero of 100 goes down to 50 and must
        // come to at least 74.
        float wounded = heroes[1].Health;

        // Jumps straight to the healing room within the same run, so no fight on the way can
        // change the health that was just set.
        encounters.SetEncounter(shrine, startNewEncounter: false);
        play.WaitFor(() => play.Place.Name == shrine.Scene!.AssetName);
        play.For(3);

        Assert.False(heroes[0].IsDead);
        Assert.True(heroes[1].Health >= wounded + 0.24f * heroes[1].GetMaxHealth());
    }

    [Fact]
    public void After_a_fight_everybody_is_on_their_feet_again_and_somebody_speaks_of_it()
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        var encounters = play.Service<EncounterService>();
        List<string> said = [];
        using var hearing = play.Service<BarkService>().ObserveBarkedBark().Subscribe(bark => said.Add(bark.AssetName));
        player.Enter(realm);
        player.Until(() => play.Foes().Length > 0);
        var heroes = Array.ConvertAll(play.Party().Members, static hero => hero.Stats);
        // Three starting points are set before the last foe falls: one hero hurt, the others
        // fallen, and no mana. What is measured later must then come from the end of the fight.
        heroes[0].SetHealth(0.4f * heroes[0].GetMaxHealth());
        foreach (var hero in heroes.Skip(1)) hero.Fell();
        play.Party().ModifyMana(-play.Party().Mana);
        foreach (var foe in play.Foes()) foe.Fell();

        player.Until(() => encounters.CurrentEncounterValue != realm.Encounter);

        // The standing hero rises from 0.4 to about 0.5, while the fallen get up with about 0.15.
        Assert.Equal(0.5f, heroes[0].HealthShare, 0.05f);
        Assert.All(heroes.Skip(1), static hero => Assert.Equal(0.15f, hero.HealthShare, 0.05f)); // keeping them on their feet pays
        Assert.True(play.Party().Mana > 0); // auto-play may have spent some of it at once
        Assert.Contains(said, static bark => bark.EndsWith("/stand", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("extras/map", "map/back")]
    [InlineData("extras/bag", "loot/panel/close")]
    public void No_fight_goes_on_behind_an_open_page(string button, string close)
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        player.Enter(realm);
        // The button is tried only once foes are there, so the page surely opens during a fight.
        player.Until(() => play.Foes().Length > 0 && player.TryClick(button));
        play.For(0.5f);

        Assert.Equal(0, play.Service<TimeService>().TimeScaleFactor.Value);
        play.Ui.Click(close);
        play.For(1);
        Assert.Equal(1, play.Service<TimeService>().TimeScaleFactor.Value);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_game_closed_or_killed_during_the_rewards_starts_at_home_with_them_once_and_with_the_victory(bool killed)
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        int before = Coins();
        using var quick = play.WinAtOnce();
        player.Enter(realm);
        player.Until(() => play.Ui.TryFind("page/victory") != null);
        // Counted while the victory page is still open. After the restart the same number must be
        // there: fewer would mean lost rewards, more a second payment.
        int awarded = Coins();
        Assert.False(play.Service<DungeonService>().IsQuestOpen);

        play.Restart(killed: killed);

        Assert.True(player.IsHome);
        // Fetched anew from the restarted game, to show what was kept and not what the old game
        // still had in memory.
        var state = play.Service<DungeonService>().GetDungeonState(play.Asset<DungeonInstanceDefinition>("realms/haunted-house"));
        Assert.Equal((1, 0, 1), (state.EvolutionLevel, state.QuestProgress, state.TimesCompleted)); // the quest was handed in
        Assert.True(awarded > before);
        Assert.Equal(awarded, Coins());

        int Coins() => play.Service<InventoryService>().GetItemQuantity(play.Asset<InventoryItemDefinition>("items/coin"));
    }

    [Fact]
    public void Whoever_has_seen_enough_of_the_class_photo_clicks_it_away()
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        using var quick = play.WinAtOnce();
        player.Enter(realm);
        player.Until(() => play.Ui.TryFind("page/skip") != null);
        play.For(1);
        // The photo is still up after a second, so its absence later is due to the click.
        Assert.NotNull(play.Ui.TryFind("page/victory"));
        play.Ui.Click("page/skip");
        play.For(0.5f);
        Assert.Null(play.Ui.TryFind("page/victory"));
    }

    [Fact]
    public void The_space_bar_takes_what_lay_in_a_chest_and_the_photo_does_not_count_the_quest_anew()
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        using var quick = play.WinAtOnce();
        player.Enter(realm);
        player.Until(() => play.Ui.TryFind("found/area") != null);
        play.Press("<Keyboard>/space");
        play.For(0.1f);
        Assert.Null(play.Ui.TryFind("found/area"));
        player.Until(() => play.Ui.TryFind("page/quest") != null);
        string told = play.Ui.Read("page/quest");
        play.For(1);
        // A number that was still counting up would have changed the text within this second.
        Assert.Equal(told, play.Ui.Read("page/quest"));
    }

    [Fact]
    public void Photo_and_rewards_tell_what_was_won_from_a_boss_who_was_never_beaten_before()
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        using var quick = play.WinAtOnce();
        player.Enter(realm);
        player.Until(() => play.Ui.TryFind("page/victory") != null);
        // The first victory tells what was found out and who is new. The second, further down,
        // must not speak of a beaten boss again.
        Assert.Equal("Found out: he has our clock's hour hand.", play.Ui.Read("album/caption"));
        player.Until(() => play.Ui.TryFind("reward-summary/reason") != null);
        Assert.Equal("The Landlord is beaten! New: Rook, Mascot Bear", play.Ui.Read("reward-summary/reason"));
        play.For(1.5f);
        Assert.Empty(play.Ui.ProofreadAtAllSizes());

        player.Until(() => player.IsHome);
        play.TeachSquad(); // so that the last chest's tokens for somebody at home are the news
        player.Enter(realm);
        player.Until(() => play.Ui.TryFind("page/victory") != null);
        // Clicks through awards and new heroes, whichever shows, until the summary appears. A
        // hundred tries with 0.3 seconds each bound the wait, and the reads below fail if it never
        // came.
        for (int i = 0; i < 100 && play.Ui.TryFind("reward-summary") == null; i++)
        {
            if (!player.TryClick("token-award/continue")) player.TryClick("new-hero/stage/continue");
            play.For(0.3f);
        }
        Assert.DoesNotContain("is beaten!", string.Join(' ', play.Ui.Texts()));
        play.For(1.5f);
        string grow = play.Ui.Read("reward-summary/grow");
        Assert.StartsWith("Teach ", grow);
        Assert.Empty(play.Ui.ProofreadAtAllSizes());
        play.Ui.Click("reward-summary/grow");
        play.Until(() => play.Ui.TryFind("skill-tree") != null, seconds: 20);
        play.For(2);
        // The button names whom it leads to: what follows "Teach " must be the name of the skill
        // tree that opens.
        Assert.Equal(grow["Teach ".Length..], play.Service<SkillTreeService>().SelectedSkillTree.Now()?.Name);
    }

    [Fact]
    public void Pause_stops_the_countdown_at_a_fork_and_auto_play_then_takes_the_main_path()
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 2);
        EncounterConfig? chosen = null;
        using var watch = play.Service<NavigationService>().ObserveNodeChosen.Subscribe(door => chosen = door.Encounter);
        player.Enter(realm);
        play.Until(() => play.Ui.TryFind("doors/countdown") != null, seconds: 120);

        play.Ui.Click("pause/button");
        play.For(10);
        // Ten seconds of pause must not choose a door, but 4.5 seconds after resuming one is
        // chosen; if none was, the last line fails on the null.
        Assert.Null(chosen);
        play.Ui.Click("panel/resume");
        play.For(4.5f);

        Assert.False(chosen!.IsBranch);
    }

    [Fact]
    public void The_offer_of_a_revive_is_not_hidden_by_an_open_chart_and_the_key_leads_back_to_it()
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        player.Enter(realm);
        player.Until(() => play.Foes().Length > 0);
        // The chart is opened before the defeat, so the offer has to come up over a page that is
        // already there.
        play.Visit("strength/power");
        play.Lose();
        play.Until(() => play.Ui.TryFind("offer/quit") != null, seconds: 60);
        play.For(1);
        play.Visit("offer/quit");
        // With the way to quit open, Escape must lead back to the offer and not past it.
        play.Press("<Keyboard>/escape");
        Assert.NotNull(play.Ui.TryFind("offer/revive"));
    }

    [Fact]
    public void The_power_sign_opens_the_chart_of_cliques_in_the_run_and_neither_it_nor_the_signs_of_heroes_are_left_behind()
    {
        using var play = Play.Boot();
        var (player, realm) = Prepare(play, level: 0);
        player.Enter(realm);
        player.Until(() => player.TryClick("strength/power"));
        play.For(0.5f);
        Assert.Contains("Who beats whom", play.Ui.Read("element-chart"));

        var hero = play.Party().Members[0];
        var ring = hero.Object.GetAllBelow<EntityMarker>()[0].Object.Get<FloorMark>()!;
        var shield = hero.Object.Find("low/shield")!;
        // The shield is so large that foes cannot use it up before its sign is checked.
        hero.Stats.ModifyShield(1e6f); // foes strike meanwhile
        play.For(2);
        // Ring and shield must show first, or their absence after the party leaves through the
        // portal would prove nothing.
        Assert.NotEqual(0, ring.Colour.A);
        Assert.True(shield.Active);
        play.Service<EncounterService>().TriggerPortalOutEvent();
        play.For(0.6f);
        Assert.Equal(0, ring.Colour.A);
        Assert.False(shield.Active);

        // The chart is still open here, and it is the change of scene that has to take it away.
        play.Service<SceneLoaderService>().ChangeGameEnvironmentScene("scenes/hub", persistState: false);
        play.Until(() => player.IsHome, seconds: 20);
        Assert.Null(play.Ui.TryFind("element-chart/panel"));
    }

    [Fact]
    public void The_map_draws_a_side_path_beside_the_main_way_and_marks_only_the_way_that_was_walked()
    {
        var last = new EncounterConfig();
        var side = new EncounterConfig { Direction = TransitionDirection.Left, Transitions = [last] };
        side.SetIsBranch(true);
        // Two ways lead to the last room: straight from the first, or through the side room on the
        // left.
        var first = new EncounterConfig { Transitions = [last, side] };
        var encounters = new EncounterService(new ValueTrackerService());
        EncounterMapModel map = null!;
        using var watch = encounters.CreateEncounterMapModel().Subscribe(model => map = model);

        encounters.SetEncounter(first, startNewEncounter: true);
        encounters.SetEncounter(side, startNewEncounter: false);

        // Rows run from the last room down to the first, and the side path has the left column.
        // The null beside the side room is a cell that the straight way merely passes through.
        Assert.Equal([[null, last], [side, null], [null, first]],
            map.Nodes.Select(static row => row.Select(static cell => cell.Config).ToArray()));
        Assert.True(map.Nodes[1][0].Occupied);
        // The way walked from the first room enters the side room at its bottom right and is
        // complete. Both pieces of the straight way beside it stay incomplete, though the party
        // has started from the room below them.
        Assert.Contains(map.Nodes[1][0].Paths,
            path => path is { Direction: EncounterPathDirection.BottomRight, State: EncounterMapElementState.Complete });
        Assert.Equal([EncounterMapElementState.Incomplete, EncounterMapElementState.Incomplete],
            map.Nodes[1][1].Paths.Select(path => path.State));
    }

    [Fact]
    public void The_map_marks_the_rooms_of_a_quest_until_it_is_fulfilled()
    {
        using var play = Play.Boot();
        var (player, house) = Prepare(play, level: 0);
        player.Enter(house);
        player.Until(() => play.Foes().Length > 0 && player.TryClick("extras/map"));
        play.Frame();
        Assert.NotEqual(0, Marks());
        // With a target of 1, a single fallen foe fulfils the quest while the map stays open, so
        // the marks have to go without the map being opened again.
        play.Service<DungeonService>().GetCurrentQuest(house)!.TargetValue = 1;
        play.Foe("dust-bunny").Fell();
        play.Frame();
        Assert.Equal(0, Marks());

        // Counts only cells whose quest sign is active, as each cell has one.
        int Marks() => play.Loop.Scenes.FindAll<EncounterMapNode>().Count(static cell => cell.Object.Find("room/quest")!.Active);
    }

    /// <summary>A squad that cannot lose, on auto-play, before the Haunted House.</summary>
    private static (RunPlayer Player, DungeonInstanceDefinition Realm) Prepare(Play play, int level)
    {
        var player = new RunPlayer(play);
        player.FormSquad(play.Assets.All<CharacterConfig>().Take(5), level: 20);
        play.Service<SettingsService>().SetAutoPlayActive(true);
        // Tests that need another realm ignore this one and call RunPlayer.Choose again with the
        // same squad.
        return (player, RunPlayer.Choose(play, "haunted-house", level));
    }
}
