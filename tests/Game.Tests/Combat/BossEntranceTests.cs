/*
 * Follows a boss from its entrance until the encounter begins: how long it speaks, what the camera
 * and the HUD show, and what skipping, pausing or leaving does. Many tests go through Enter, which
 * starts a run in a boss room and returns once _seen holds the boss. Its subscription keeps _seen
 * up to date, so null means the entrance is over, and the encounter's InEvent tells that the fight
 * is on. The others look at barks, authored lines or a whole game with lessons.
 */
using Engine.Cameras;
using Engine.Content;
using Engine.Ui;
using Fights;
using Lessons;
using R3;
using Talvik.Barks;
using Talvik.Controllers;
using Talvik.Counters;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Presentation.Entities;
using Talvik.Roster;
using Talvik.Settings;
using Talvik.Stats;
using Talvik.Time;
using Talvik.UI;

namespace Game.Tests.Combat;

public sealed class BossEntranceTests : ArenaTests
{
    /// <summary>
    /// The boss now entering, or null. It follows the game just as long as the subscription from
    /// Enter is kept.
    /// </summary>
    private BaseStats? _seen;

    /// <summary>Whoever knows it only has to read, and whoever is in a hurry sees it in passing.</summary>
    [Theory]
    [InlineData(false, 1, 2.8f)]
    [InlineData(true, 1, 2)]
    [InlineData(true, 2, 1.2f)]
    public void Nobody_strikes_before_a_mini_boss_has_spoken(bool isKnown, float speed, float expected)
    {
        // A count under the foe's name makes it known, which shortens the entrance from 2.8 to 2
        // seconds. Double speed brings that to 1.2 and not to 1, so the time does not simply
        // halve.
        if (isKnown) Arena.Service<ValueTrackerService>().UpdateValue(TrackerKeyConstants.MeetFoe + "The Hall Monitor", 1);
        Arena.Service<SettingsService>().SetGameSpeed(speed);
        using var watching = Enter();
        float passed = 0;
        for (; _seen != null; passed += FightGame.FrameTime)
        {
            Assert.False(Arena.Service<EncounterService>().InEvent);
            Arena.Frame();
        }
        Assert.Equal(expected, passed, tolerance: 0.1f);
        Arena.Until(() => Arena.Service<EncounterService>().InEvent, seconds: 5);
    }

    [Fact]
    public void Whoever_has_read_enough_clicks_and_the_fight_begins()
    {
        using var watching = Enter();
        Arena.For(0.5f);
        Arena.Ui.Click("first-words/skip");
        Arena.For(0.1f);
        // About 0.6 seconds have passed, while an unknown boss left alone speaks for 2.8, so it is
        // the click that ended it.
        Assert.Null(_seen);
        Arena.Until(() => Arena.Service<EncounterService>().InEvent, seconds: 2);
    }

    /// <summary>The camera showed what they spoke of, and neither the boss nor the squad.</summary>
    [Theory]
    [InlineData("crypt", "count-attendance", "crypt-chairs")]
    [InlineData("frozen-mountain", "madame-avalanche", "mountain-scarves")]
    public void Whoever_talks_is_in_the_picture_and_not_behind_the_box(string realm, string boss, string talk)
    {
        using var watching = Enter("throne", boss, Arena.Asset<DialogueGraph>($"dialogues/{talk}"), realm);
        Arena.Until(() => Arena.Service<DialogueService>().IsTalking, seconds: 5);
        Arena.For(3);
        var view = Arena.Service<CameraSteps>().Main!.View;
        // The boss is looked up by its StageTurn below the object, because during a talk the body
        // can be away from where the boss itself stands.
        var talking = Arena.Service<IPartyService>().LocalPlayerPartyValue!.Members.Select(static hero => hero.Transform)
            .Append(Arena.Service<CombatService>().AllEnemies[0].Object.GetAllBelow<StageTurn>().First().Transform);
        Assert.All(talking, who =>
        {
            // One unit above the feet. Both coordinates become shares of the screen, so the bounds
            // hold at any size, and the wide margin of 0.3 in height leaves room for the talk.
            var waist = view.ToScreen(who.Position + Vector3.UnitY);
            Assert.InRange(waist.X / GameScreen.Width, 0.1f, 0.9f);
            Assert.InRange(waist.Y / GameScreen.Height, 0.3f, 0.95f);
        });
    }

    [Fact]
    public void Whoever_pauses_while_a_mini_boss_speaks_misses_nothing()
    {
        using var watching = Enter();
        Arena.Service<TimeService>().PauseGame();
        // Longer than the whole entrance of 2.8 seconds. Two more after the pause are still within
        // it, which holds only if the pause did not count.
        Arena.For(5);
        Assert.NotNull(_seen);
        Arena.Service<TimeService>().ResumeGame();
        Arena.For(2);
        Assert.NotNull(_seen);
        Arena.Until(() => Arena.Service<EncounterService>().InEvent, seconds: 5);
        Assert.Null(_seen);
    }

    /// <summary>
    /// It stays above the squad for its talk, comes down in sight of everybody, and leaves a breath. Shields last from room to room: with enough of
    /// them the first half of its fight would pass without a scratch.
    /// </summary>
    [Fact]
    public void A_great_boss_comes_down_to_the_squad_and_no_shield_outlasts_that()
    {
        using var watching = Enter("throne", "count-attendance", Arena.Asset<DialogueGraph>("dialogues/crypt-why"));
        var hero = Arena.Service<IPartyService>().LocalPlayerPartyValue!.Members[0].Stats;
        // The boss object marks the place in the room, and the body below it is what moves. Their
        // distance tells whether it has come down.
        var (boss, body) = (_seen!, _seen!.Object.GetAllBelow<StageTurn>().First().Transform);
        BaseStats? onStage = null;
        using var standing = Arena.Service<BossEntranceService>().ObserveOnStage.Subscribe(now => onStage = now);
        // Given before the talk, so that there is something to lose when the boss lands.
        hero.ModifyShield(1000);
        DialogueScreenModel? line = null;
        // Null once the talk is over. The loop below passes no frames, so each press has to move
        // the talk on within the call, or it would never end.
        using var talking = Arena.Service<DialogueService>().ObserveDialogueScreenModel().Subscribe(now => line = now);
        Arena.Until(() => line != null, seconds: 5);
        Arena.For(1);
        Assert.Equal(boss, onStage);
        Assert.True(Vector3.Distance(boss.Transform.Position, body.Position) > 3);

        while (line != null) line.OnContinuePressed!();
        // The shield goes when the boss lands, so a frame later the body has to be at its place.
        Arena.Until(() => hero.Shield == 0, seconds: 2);
        Arena.Frame();
        Assert.Equal(0, Vector3.Distance(boss.Transform.Position, body.Position), tolerance: 0.01f);
        // The breath after landing: no fight after 1.5 seconds, but one within the next.
        Arena.For(1.5f);
        Assert.False(Arena.Service<EncounterService>().InEvent);
        Arena.Until(() => Arena.Service<EncounterService>().InEvent, seconds: 1);
        // Taking the shield away must not cost health.
        Assert.Equal(1, hero.HealthShare);
    }

    [Fact]
    public void Whoever_goes_home_while_a_great_boss_talks_has_all_buttons_in_the_next_run()
    {
        var visible = HudElement.All;
        using var looking = Arena.Service<UIService>().ObserveHudVisible().Subscribe(now => visible = now);
        // Ends the watching four seconds in, with the talk still open and the HUD hidden.
        using (Enter("throne", "count-attendance", Arena.Asset<DialogueGraph>("dialogues/crypt-why"))) Arena.For(4);
        Assert.Equal(HudElement.None, visible);
        // Cuts the talk off without playing it to its end, and the next run must still bring the
        // HUD back.
        Arena.Service<DialogueService>().SetDialogue(null);
        Enter().Dispose();
        Arena.Until(() => Arena.Service<EncounterService>().InEvent, seconds: 10);
        Assert.Equal(HudElement.All, visible);
    }

    [Fact]
    public void No_talk_covers_the_name_of_a_boss_who_comes_in()
    {
        using var play = Play.Boot(lessons: true);
        new Pupil(play).PlayUntil(() => play.Ui.Texts().Any(static text => text.StartsWith("Nobody gets past me", StringComparison.Ordinal)));
        // Time for the name to appear, if it were going to, while the boss's line is on screen.
        play.For(0.3f);
        Assert.Null(play.Ui.TryFind("first-words/name"));
    }

    /// <summary>"Not twice!" stood on a card, and nobody had said why: whoever did not strike at once never heard it.</summary>
    [Fact]
    public void A_foe_says_what_it_has_learnt_before_a_card_does()
    {
        var barks = Arena.Service<BarkService>();
        barks.RegisterBarkBank([Arena.Asset<BarkDefinition>("barks/snow-plough/learns")]);
        bool isTold = false;
        // Once true it stays true, whatever is barked afterwards.
        using var listening = barks.ObserveBarkedBark().Subscribe(bark => isTold |= bark.TellsRule);
        using var watching = Enter("lair", "snow-plough", talk: null, "frozen-mountain", "bruna", "rook");
        Arena.Until(() =>
        {
            // Plays whatever card answers the foe, again and again, until the foe has learnt one
            // and a card says Known. By then the bark must have been heard, as no frame passes
            // before the check.
            var cards = Arena.Service<CardAdviceService>().Look();
            for (int slot = 0; slot < cards.Count; slot++)
                if (cards[slot].Says == CardSays.Answers) Arena.Loop.Scenes.FindAll<PlayerController>()[0].TriggerAbility(slot);
            return cards.Any(static card => card.Says == CardSays.Known);
        }, seconds: 60);
        Assert.True(isTold);
    }

    /// <summary>A player who comes back for it five times hears something new each time.</summary>
    [Fact]
    public void Mini_bosses_have_enough_to_say()
    {
        var known = Arena.Assets.All<EnemyConfig>().Where(static foe => foe.IsMiniBoss).ToArray();
        // Without this the next check would pass on an empty list.
        Assert.NotEmpty(known);
        // Six different lines serve the first meeting and five returns. Repeated lines count once,
        // and a failure lists the assets that fall short.
        Assert.Empty(known.Where(static foe => foe.FirstWords.Split('\n').Distinct().Count() < 6 || foe.LastWords.Split('\n').Distinct().Count() < 6)
            .Select(static foe => foe.AssetName));
    }

    /// <summary>Until the boss has the picture for itself.</summary>
    private IDisposable Enter(string place = "lair", string boss = "hall-monitor", DialogueGraph? talk = null, string realm = "crypt",
        params string[] heroes)
    {
        var room = new EncounterConfig
        {
            Scene = Arena.Asset<SceneTemplate>($"scenes/rooms/{realm}/{place}"),
            Event = Arena.Asset<EncounterEvent>($"fights/{realm}/{boss}"),
            Dialogue = talk,
            PowerLevel = 200,
        };
        // Without names bruna goes in alone.
        if (heroes.Length == 0) heroes = ["bruna"];
        Arena.EnterRun(room, Array.ConvertAll(heroes, hero => Arena.Asset<CharacterConfig>($"characters/{hero}")), first: false, seed: 1);
        var watching = Arena.Service<BossEntranceService>().ObserveEntering.Subscribe(boss => _seen = boss);
        // Whoever calls this must dispose of the result, or _seen goes on changing.
        Arena.Until(() => _seen != null, seconds: 20);
        return watching;
    }
}
