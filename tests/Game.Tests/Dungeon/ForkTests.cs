/*
 * Follows parties to a fork between rooms and checks what the choice tells them and where it
 * leads. The first test plays a whole generated level through the interface, while the others use
 * a bare game with one hero and a fixed room. There EnterAlone starts the run and WinAndChoose
 * ends its fight and waits for the choice, so they are called in that order.
 */
using Engine.Content;
using Fights;
using R3;
using Runs;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Screens.Run;
using Talvik.Worlds;

namespace Game.Tests.Dungeon;

public class ForkTests
{
    [Fact]
    public void A_fork_tells_who_is_hurt_what_rest_costs_and_when_there_will_be_some_anyway()
    {
        using var play = Play.Boot();
        var crypt = RunPlayer.Choose(play, "crypt", level: 5);
        // Generated levels vary, so they are thrown away until the second way of the fork leads to
        // a healing room, with 200 tries at most.
        for (int tries = 0; tries < 200 && crypt.Encounter.Transitions[0].Transitions[0].Transitions[1].Type != EncounterType.Healing; tries++)
            crypt.ClearGeneratedLevel();
        play.Service<LevelEntryService>().EnterDungeon(crypt);
        using var quick = play.WinAtOnce();
        var (rooms, navigation, parties) =
            (play.Service<EncounterService>(), play.Service<NavigationService>(), play.Service<IPartyService>());
        NavigationScreenModel? choice = null;
        // Keeps the latest model, and null while there is no choice, so the checks below always
        // see the current state.
        using var watching = navigation.ObserveNavigationScreenModel().Subscribe(now => choice = now);

        var pupil = new Lessons.Pupil(play);
        pupil.PlayUntil(() => rooms.CurrentEncounterValue is { Transitions.Count: 2 } && rooms.IsEventComplete, seconds: 200);
        // Everybody is brought down to 60% health, so that the signs have injuries to report.
        foreach (var hero in parties.LocalPlayerPartyValue!.Members) hero.Stats.SetHealth(0.6f * hero.Stats.GetMaxHealth());
        pupil.PlayUntil(() =>
        {
            // Runs on each poll: as long as no choice is open, the sign must not be there yet.
            Assert.True(choice != null || play.Ui.TryFind("signs/fork") == null); // players are still choosing among finds
            return choice != null;
        }, seconds: 30);
        play.For(0.5f);
        Assert.NotNull(play.Ui.TryFind("signs/fork"));

        var (main, branch) = (choice!.NavigationButtons[0], choice.NavigationButtons[1]);
        Assert.Equal(parties.PlayerStrength, main.CurrentPowerLevel); // by which the fight's top line says how hard it is
        // Strength does not fall in step with health. At a power level of 100 and 60% health it
        // must lie between 70 and 90.
        Assert.InRange(parties.PlayerStrength, 0.7f * parties.PlayerPowerLevel, 0.9f * parties.PlayerPowerLevel); // they are hurt
        // The main way comes first and needs two rooms to reach a rest. The side way leads
        // straight to one.
        Assert.Equal([2, 1], choice.NavigationButtons.Select(static path => path.RoomsToRest));
        Assert.Contains("2 rooms to healing", play.Ui.Read("doors/paths"));
        Assert.Contains("No rest before the boss", play.Ui.Read("doors/paths"));
        Assert.Contains("After a rest:", play.Ui.Read("doors/paths")); // else the stronger foes look easier for no reason
        Assert.NotNull(play.Ui.TryFind("bars/health-bar/root/hero"));
        Assert.Empty(play.Ui.ProofreadAtAllSizes());
        // The longest words that a card can hold.
        foreach (bool quest in (bool[])[true, false])
        {
            var card = play.Ui.Get<NavigationButtonViewModel>("doors/paths/path-card");
            (card.Model!.MissedRoom, card.Model.MissesQuest, card.Model.CanCharge) = (EncounterType.MiniBoss, quest, quest);
            // The values were changed inside the same model, so it is assigned again to make the
            // card show them.
            card.Model = card.Model;
            play.For(0.1f);
            Assert.Empty(play.Ui.ProofreadAtAllSizes());
        }

        choice.NavigationButtons.Find(static path => path.IsBranch)!.OnClicked!();
        play.For(0.1f);
        Assert.Null(play.Ui.TryFind("signs/fork"));
        Assert.Null(play.Ui.TryFind("bars/health-bar")); // they would hang on the wall behind which the heroes go
        // The two waits follow the chosen branch in order: the rest comes first, then the mini
        // boss.
        play.Until(() => rooms.CurrentEncounterValue!.Type == EncounterType.Healing, seconds: 20);
        play.Until(() => rooms.CurrentEncounterValue!.Type == EncounterType.MiniBoss, seconds: 40);
    }

    /// <summary>Tools that play one room after another leave them in the middle.</summary>
    [Fact]
    public void A_run_that_was_left_at_a_fork_does_not_lead_the_next_one_past_its_fight()
    {
        using var game = new FightGame(Play.Content);
        EnterAlone(game);
        WinAndChoose(game);
        // The checks are inside EnterAlone: the new run must not still be choosing, and its foes
        // must appear.
        EnterAlone(game);
    }

    /// <summary>Friends speak of whoever is badly hurt, but somebody has to speak.</summary>
    [Fact]
    public void Whoever_comes_to_a_fork_alone_and_hurt_speaks_for_themselves()
    {
        using var game = new FightGame(Play.Content);
        EnterAlone(game);
        var bruna = game.Service<IPartyService>().LocalPlayerPartyValue!.Members[0].Stats;
        bruna.SetHealth(0.1f * bruna.GetMaxHealth());
        NavigationScreenModel? choice = null;
        using var watch = game.Service<NavigationService>().ObserveNavigationScreenModel().Subscribe(now => choice = now);
        WinAndChoose(game);
        // A range, since health may rise after the win. She must still be below half for the
        // choice to treat her as hurt.
        Assert.InRange(bruna.HealthShare, 0.1f, 0.49f);
        // With nobody else in the party she is the speaker, and no other hurt hero is named.
        Assert.Equal(("Bruna", null), (choice!.CharacterName, choice.HurtName));
    }

    /// <summary>
    /// Waits until foes are active, because WinAndChoose can only defeat those that are already
    /// there.
    /// </summary>
    private static void EnterAlone(FightGame game)
    {
        var room = new EncounterConfig
        {
            Scene = game.Asset<SceneTemplate>("scenes/rooms/haunted-house/fight-with-side-door"),
            Event = game.Asset<EncounterEvent>("fights/first"),
        };
        game.EnterRun(room, [game.Asset<CharacterConfig>("characters/bruna")], first: false, seed: 1);
        // Asked right after entering, when a choice could only be left over from an earlier run.
        Assert.False(game.Service<NavigationService>().IsChoosing);
        game.Until(() => game.Service<CombatService>().ActiveEnemies.Length > 0, seconds: 40);
    }

    /// <summary>
    /// Sets the health of all active foes to zero and lets the game itself notice the victory and
    /// open the choice.
    /// </summary>
    private static void WinAndChoose(FightGame game)
    {
        foreach (var foe in game.Service<CombatService>().ActiveEnemies) foe.SetHealth(0);
        game.Until(() => game.Service<NavigationService>().IsChoosing, seconds: 20);
    }
}
