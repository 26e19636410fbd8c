using Engine.Loop;
using Lessons;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Screens.CombatHud;
using Talvik.Stats;

namespace Game.Tests.Story;

/// <summary>The lesson about the best moment of a fight, as players meet it.</summary>
public class FirstRingTests
{
    /// <summary>
    /// Players know from then on what it costs to miss one. Nobody has a card yet, and whoever tries the keys is not to spoil that.
    /// </summary>
    [Fact]
    public void The_very_first_ring_leaves_everybody_a_third_of_their_health_whatever_is_pressed_and_then_there_is_tea()
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play);
        int stopped = 0;
        using var watch = GreatBlows.ObserveStopped(play.Service<CombatService>()).Subscribe(_ => stopped++);
        BeStruckOnce(play, pupil);
        Assert.Equal(0, stopped);
        play.For(0.5f);
        var heroes = play.Party().Members.Where(static hero => hero.Runs).ToList();
        Assert.All(heroes, static hero => Assert.InRange(hero.Stats.HealthShare, 0.2, 0.45));
        pupil.PlayUntil(() => heroes.TrueForAll(static hero => hero.Stats.HealthShare > 0.65f), seconds: 10);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_first_ring_that_can_be_stopped_stands_still_until_the_player_has_read_how_to_stop_it_and_then_it_is_stopped_and_cheered(bool byKey)
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play) { UsesCards = false }; // one of them could stop the ring by chance
        Ability? ring = null;
        BeStruckOnce(play, pupil);
        pupil.PlayUntil(() => (ring = GreatBlows.FindWoundUp(play.Service<CombatService>()).FirstOrDefault()) != null);
        pupil.PlayUntil(() => GameTime.Scale == 0, seconds: 1);
        float left = ring!.RemainingCharge;
        play.For(3);
        Assert.Equal((0, left), (GameTime.Scale, ring.RemainingCharge));
        pupil.PlayUntil(() => play.Lessons().FingerPointer != null, seconds: 5);
        Assert.InRange(left - ring.RemainingCharge, 1, 1.5f); // a moment in which the press is the player's own

        if (byKey) play.Press("<Keyboard>/1");
        else play.TapFinger();
        play.Until(() => ring.WasCalledOff, seconds: 2);
        play.For(0.2f);
        Assert.Contains("Stopped!", play.Ui.Texts());
    }

    /// <summary>Whoever bursts ice fells the little ones around her in no time.</summary>
    [Fact]
    public void The_first_ring_that_can_be_stopped_does_not_come_later_because_its_maker_s_friends_fall()
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play) { UsesCards = false };
        BaseStats[] Foes() => [.. play.Service<CombatService>().AliveEnemies];
        BeStruckOnce(play, pupil);
        for (int i = 0; i < 2; i++)
        {
            double next = GameTime.Seconds + 1;
            pupil.PlayUntil(() => GameTime.Seconds > next);
            Array.Find(Foes(), static foe => foe.Id != "dust-bunny-mother")?.SetHealth(0);
        }
        pupil.PlayUntil(() => GreatBlows.IsAnyWoundUp(play.Service<CombatService>()), seconds: 2);
    }

    [Fact]
    public void While_a_card_is_spoken_of_it_already_says_its_word()
    {
        using var play = Play.Boot(lessons: true);
        new Pupil(play) { UsesCards = false }.PlayUntil(() => IsRead(play, "That red ring again"));
        play.For(0.5f);
        Assert.Contains("Stop!", play.Ui.Texts());
    }

    [Fact]
    public void The_next_ring_waits_for_the_door_that_stops_it_however_late_the_first_was_stopped()
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play) { UsesCards = false };
        bool IsRingThere() => GreatBlows.IsAnyWoundUp(play.Service<CombatService>());
        pupil.PlayUntil(() => play.Ui.Texts().Contains("Stopped!"));
        pupil.PlayUntil(() => !IsRingThere() && play.Lessons().FingerPointer == null && GameTime.Scale > 0);
        var door = play.Party().Members[0].AbilitySet.ActionList[1];
        play.For(1);
        door.ChargeModule.StartCharging();
        pupil.PlayUntil(IsRingThere, seconds: 40);
        Assert.True(door.CanCast(target: null));
    }

    /// <summary>Whoever is quick is not punished for it, and a line that was answered does not stay while the fight runs on.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(1.8f)]
    public void The_door_stops_the_first_ring_as_soon_as_a_line_asks_for_it_and_no_other_card_is_played_before_that_is_read(float seconds)
    {
        using var play = Play.Boot(lessons: true);
        new Pupil(play) { UsesCards = false }.PlayUntil(() => IsRead(play, "That red ring again"));
        play.For(seconds);
        play.Press("<Keyboard>/2");
        play.For(0.1f);
        Assert.Equal((true, 0f), (IsRead(play, "That red ring again"), GameTime.Scale));
        play.Press("<Keyboard>/1");
        play.Until(() => play.Ui.Texts().Contains("Stopped!"), seconds: 2);
        Assert.False(IsRead(play, "That red ring again"));
        Assert.Null(play.Lessons().FingerPointer);
    }

    [Fact]
    public void Whoever_answers_the_first_look_by_chance_is_taught_with_the_next_one()
    {
        using var play = Play.Boot(seed: 2, lessons: true);
        List<Ability> Looks() => [.. GreatBlows.FindWoundUp(play.Service<CombatService>()).Where(static blow => blow.Name == "Long Look")];
        new Pupil(play) { UsesCards = false }.PlayUntil(() => Looks().Count > 0);
        play.For(0.1f);
        play.Hero("Odell").AbilitySet.UsualCard!.Recharge();
        play.Press("<Keyboard>/3");
        play.Until(() => Looks().Count == 0, seconds: 1);

        play.Until(() => GameTime.Scale == 0, seconds: 20);
        Assert.True(Assert.Single(Looks()).RemainingCharge > 1);
    }

    /// <summary>Single runs differ by luck, and by which words are missed.</summary>
    [Fact]
    public void Sir_Rattle_hurts_somebody_however_well_he_is_answered_and_lets_whoever_answers_two_words_of_three_go_home()
    {
        var well = Enumerable.Range(1, 3).Select(static seed => MeetSirRattle(answers: 1, seed)).ToList();
        Assert.All(well, static fight => Assert.Equal(0, fight.Fallen));
        Assert.InRange(well.Average(static fight => fight.Lowest), 0.1, 0.65);
        Assert.All(Enumerable.Range(1, 3).Select(static seed => MeetSirRattle(answers: 0.67f, seed)), static fight => Assert.False(fight.IsLost));

        static FoughtFight MeetSirRattle(float answers, int seed)
        {
            using var play = Play.Boot(seed, lessons: true);
            var (pupil, newcomer) = (new Pupil(play) { UsesCards = false }, new Newcomer(play, answers, seed));
            pupil.PlayUntil(() =>
            {
                newcomer.Act();
                return pupil.HasLearnt("opening-run");
            });
            return newcomer.Fights[^1];
        }
    }

    /// <summary>Without the foes of whom the lessons speak these would never come to the third hero.</summary>
    [Fact]
    public void Whoever_presses_all_that_is_ready_still_meets_everybody()
    {
        using var play = Play.Boot(seed: 4, lessons: true);
        new Pupil(play).PlayUntil(() => play.Ui.Texts().Contains("Sir Rattle"));
        Assert.Equal(3, GameLoop.Current.Scenes.FindAll<CombatCharacterPanelViewModel>().Count());
    }

    /// <summary>The first run needs a moment in which somebody is nearly lost, however well it was played, and saved.</summary>
    [Fact]
    public void Sir_Rattle_ends_with_a_blow_that_would_nearly_fell_somebody_and_tea_saves_them()
    {
        using var play = Play.Boot(seed: 3, lessons: true);
        Ability? salute = null;
        var newcomer = new Newcomer(play, answers: 1, luck: 1);
        new Pupil(play) { UsesCards = false }.PlayUntil(() =>
        {
            newcomer.Act();
            return (salute = GreatBlows.FindWoundUp(play.Service<CombatService>()).FirstOrDefault(static blow => blow.Name == "Salute")) != null;
        });
        var hero = salute!.AimedAt!;
        play.Until(() => play.Hero("Odell").ReadyCard != null, seconds: salute.RemainingCharge); // who has just poured tea gets the time for another
        play.For(seconds: 0.2f); // bars look now and then
        Assert.InRange(play.Service<BlowAnswerService>().FindLoss(hero), 0.8f * hero.HealthShare, 1);
        play.Press("<Keyboard>/3");
        play.Until(() => salute.WasCalledOff, seconds: 2);
        Assert.False(hero.IsDead);
    }

    /// <summary>Until the ring has landed that nobody can stop.</summary>
    private static void BeStruckOnce(Play play, Pupil pupil) => pupil.PlayUntil(
        () => play.Service<IPartyService>().LocalPlayerPartyValue?.Members[0].Stats.HealthShare < 0.5f);

    private static bool IsRead(Play play, string line) => play.Ui.Texts().Any(text => text.Contains(line, StringComparison.Ordinal));
}
