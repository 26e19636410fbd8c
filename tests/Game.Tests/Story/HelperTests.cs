/*
 * Checks the fingers that point players to something in a run, the choice at a fork, and a lesson
 * that forces a fight. Most tests allow helpers, enter a realm and then look at whether a
 * FingerPointer is there. Where the way to a fork matters, WinAtOnce shortens the fights and a
 * Pupil plays until the paths are shown. Settings and changes to rooms come before the run is
 * entered, so that they hold from its start.
 */
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Common.UI;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Inventory;
using Talvik.Navigation;
using Talvik.Screens.Guidance;
using Talvik.Screens.Run;
using Talvik.Settings;
using Talvik.Squad;
using Talvik.Worlds;

namespace Game.Tests.Story;

public class HelperTests
{
    /// <summary>
    /// The side path is made a little or much stronger than the squad. At 1.1 times its power the
    /// finger must point there, at 1.5 times it must not.
    /// </summary>
    [Theory]
    [InlineData(1.1f, true)]
    [InlineData(1.5f, false)]
    public void A_helper_points_at_a_side_path_until_a_party_has_been_there_but_not_into_a_defeat(float strength, bool points)
    {
        using var play = Play.Boot();
        play.AllowHelpers();
        var task = new SelectPathTask().With("theme", play.Asset<DungeonTheme>("themes/greenhouse")).With("repeatable", false);
        task.Activate();
        var realm = play.Service<WorldDefinitionDatabase>().GetAllContents().MinBy(world => world.Order)!.DungeonDefinition!;
        var rooms = play.Service<EncounterService>();
        // The fork is the first room on the main way with more than one transition, and the second
        // of these leads aside.
        var sidePath = Realms.Layouts.MainWay(realm.Encounter).First(static room => room.Transitions.Count > 1).Transitions[1];
        // Threat follows the squad's own power, so the test does not depend on how strong a new
        // squad is: a squad of 200 at 1.5 gives 300. The cast drops any fraction.
        sidePath.PowerLevel = sidePath.MostThreat = (int)(play.Service<SquadService>().CurrentSquadPowerLevel * strength);
        (sidePath.Cost, sidePath.Boldness) = (FightCosts.Usual, 1);
        play.Service<LevelEntryService>().EnterDungeon(realm);
        using var quick = play.WinAtOnce();

        var pupil = new Lessons.Pupil(play);
        pupil.PlayUntil(() => play.Ui.TryFind("doors/paths") != null, seconds: 200);
        play.For(0.5f);
        Assert.Equal(points, play.Lessons().FingerPointer != null);
        if (!points)
        {
            // The task was activated by hand and nobody has taken the side path, so its
            // subscriptions are ended here.
            task.ClearDisposables();
            return;
        }

        var hand = (UiRect)play.Ui.Find("finger/mirror/hand").Transform;
        var signs = play.Ui.Find("doors/paths").GetAllBelow<NavigationButtonViewModel>().SelectMany(static path =>
            path.Object.Find("loot")!.GetAllBelow<Image>().Select(static sign => UIUtils.GetScreenRect(sign.Rect).Middle)).ToList();
        // The next check would pass on an empty list, so enough loot signs have to be found first.
        // The hand must not cover the middle of any of them.
        Assert.True(signs.Count > 4);
        Assert.DoesNotContain(signs, hand.Contains);

        play.TapFinger();
        play.Until(() => rooms.CurrentEncounterValue!.IsBranch, seconds: 20);
        Assert.Equal("The Greenhouse", rooms.CurrentEncounterValue!.Theme!.Name);
        Assert.Null(play.Lessons().FingerPointer);
    }

    /// <summary>
    /// Either door has to lead where its label says, even with helpers allowed.
    /// </summary>
    [Theory]
    [InlineData("The Greenhouse", true)]
    [InlineData("Main Path", false)]
    public void The_first_fork_is_the_players_choice(string path, bool leadsAside)
    {
        using var play = Play.Boot();
        play.AllowHelpers();
        play.Service<LevelEntryService>().EnterDungeon(
            play.Service<WorldDefinitionDatabase>().GetAllContents().MinBy(world => world.Order)!.DungeonDefinition!);
        using var quick = play.WinAtOnce();
        new Lessons.Pupil(play).PlayUntil(() => play.Ui.TryFind("doors/paths") != null, seconds: 200);
        play.For(0.5f);

        var rooms = play.Service<EncounterService>();
        var fork = rooms.CurrentEncounterValue;
        // The label is found by its text, then the card above it, then that card's button. The
        // click goes to a point on the screen, as a player's would.
        var card = play.Ui.Find("doors/paths").GetAllBelow<Label>().Find(label => label.Text == path)!.Object.GetAbove<NavigationButtonViewModel>()!;
        play.Ui.ClickAt(UIUtils.GetScreenRect(card.Object.GetBelow<Button>()!.Rect).Middle);
        play.Until(() => rooms.CurrentEncounterValue != fork, seconds: 20);
        Assert.Equal(leadsAside, rooms.CurrentEncounterValue!.IsBranch);
    }

    /// <summary>
    /// The finger must be gone when the defeat page appears, and come back within 5 s of the click
    /// on the revive offer.
    /// </summary>
    [Fact]
    public void A_finger_that_waits_in_a_run_goes_when_the_run_ends_and_is_back_after_a_revive()
    {
        using var play = Play.Boot();
        play.AllowHelpers();
        new Runs.RunPlayer(play).Enter(Runs.RunPlayer.Choose(play, "haunted-house", level: 2));
        play.Until(() => play.Lessons().FingerPointer != null, seconds: 20);

        play.Lose();
        play.Until(() => play.Ui.TryFind("page/defeat") != null, seconds: 20);
        Assert.Null(play.Lessons().FingerPointer);
        play.Service<InventoryService>().AddItem(new(play.Asset<InventoryItemDefinition>("items/gem"), 10), updateSave: false);
        play.Until(() => play.Ui.TryFind("offer/revive") != null, seconds: 20);
        play.For(0.5f);
        play.Ui.Click("offer/revive");
        play.Until(() => play.Lessons().FingerPointer != null, seconds: 5);
    }

    /// <summary>
    /// Auto play is switched on before the run is entered, so there is no earlier moment in which
    /// the finger could rightly appear.
    /// </summary>
    [Fact]
    public void No_finger_asks_for_auto_play_while_it_is_on()
    {
        using var play = Play.Boot();
        play.AllowHelpers();
        play.Service<SettingsService>().SetAutoPlayActive(true);
        new Runs.RunPlayer(play).Enter(Runs.RunPlayer.Choose(play, "haunted-house", level: 2));
        play.Until(() => play.Foes().Length > 0, seconds: 20);
        Assert.Null(play.Lessons().FingerPointer);
    }

    /// <summary>
    /// Reaching the event node and the start of the event are timed separately and then compared.
    /// </summary>
    [Fact]
    public void A_forced_fight_begins_without_the_walk_and_the_lesson_waits_for_the_rooms_end()
    {
        using var play = Play.Boot();
        var rooms = play.Service<EncounterService>();
        double arrived = 0, begun = 0;
        using var arrival =
            play.Service<NavigationService>().ObserveActivePartyNode.Where(active => active?.NodeType == PartyNodeType.Event)
                .Subscribe(_ => arrived = GameTime.Seconds);
        using var start = rooms.ObserveEventStart.Subscribe(_ => begun = GameTime.Seconds);
        play.Teach(new CompleteRoomTutorialStepObjective().With("forceLevel", true).With("forceCombat", true)
            .With("dungeonInstanceDefinition", play.Asset<DungeonInstanceDefinition>("realms/opening-run")));
        play.WaitFor(() => begun > 0);
        // Arriving at 12.00 and beginning at 12.03 gives 0.03, which passes; a walk in between
        // would take longer. Slightly negative values are allowed, so either signal may come
        // first.
        Assert.InRange(begun - arrived, -0.05, 0.05);
        // The lesson must still run when the fight begins. Once it ends no foe may be alive, which
        // shows that it waited for the fight to be won.
        Assert.True(play.IsTeaching());
        play.Until(() => !play.IsTeaching(), seconds: 90); // nobody presses anything
        Assert.Empty(play.Service<CombatService>().AliveEnemies);
    }
}
