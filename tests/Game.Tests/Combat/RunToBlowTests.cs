/*
 * Checks that a hero whose card stops great blows runs to a distant one, calls it off in time, and
 * reports when the run comes to nothing. Most tests follow one path: wait until a foe winds up its
 * blow, warp the hero to a set distance, press the first card, and see whether the blow was called
 * off. The order matters, because the press is judged by where the hero stands and how much of the
 * blow's clock is left at that moment. While the hero is on the way, RunsToStop names the blow.
 */
using Engine.Navigation;
using Fights;
using R3;
using Talvik.Abilities;

namespace Game.Tests.Combat;

/// <summary>A hero who is pressed far from a great blow runs there in time.</summary>
public sealed class RunToBlowTests : ArenaTests
{
    /// <summary>Players plan by who stops great blows.</summary>
    [Theory]
    [InlineData("bruna")]
    [InlineData("dom")]
    [InlineData("rook")]
    [InlineData("tavi")]
    public void Who_stops_great_blows_stops_every_one_until_its_clock_has_run_out_however_far_it_is_and_whoever_stands_closer_by(string name)
    {
        // Failures are gathered instead of asserted at once, so that one run shows all distances
        // and times that do not work.
        List<string> failures = [];
        foreach (bool isCharged in (bool[])[false, true])
        {
            foreach (float metres in (float[])[2, 5.5f, 7, 13])
            {
                foreach (float left in (float[])[1.5f, 0.06f])
                {
                    // A new fight for each of the sixteen combinations, so that no spent card or
                    // moved foe carries over to the next.
                    var fight = Meet(new Lineup([name, "odell"], ["creaky-chair", "dust-bunny", "dust-bunny", "dust-bunny", "dust-bunny"], [],
                        Power: 200, isCharged));
                    var (hero, chair) = (fight.Heroes[0], fight.Foes[0]);
                    var blow = AwaitBlow();
                    // Runs the clock down to the moment of the press: 1.5 s leaves time to run,
                    // 0.06 s only a few frames.
                    Arena.Until(() => blow.RemainingCharge <= left, 4);
                    hero.Movement.WarpTo(chair.Transform.Position - new Vector3(0, 0, metres));
                    // The four bunnies stand in a row 1 m from the hero on the chair's side, at
                    // -1.5, -0.5, 0.5 and 1.5 m across. At 7 m they are much nearer than the
                    // chair, so a card that took the nearest foe would miss the blow.
                    foreach (var (i, bunny) in fight.Foes.Skip(1).Index())
                        bunny.Transform.Position = hero.Transform.Position + new Vector3(i - 1.5f, 0, 1);
                    PressFirstCard();
                    AwaitEnd(blow);
                    if (!blow.WasCalledOff) failures.Add($"{metres} m away, {left} s before, {(isCharged ? "charged" : "usual")}");
                }
            }
        }
        Assert.Empty(failures);
    }

    [Fact]
    public void Whoever_is_pressed_on_the_way_to_somebody_else_stands_still_until_it_has_struck()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var (bruna, chair) = (fight.Heroes[0], fight.Foes[0]);
        var blow = AwaitBlow();
        bruna.Movement.WarpTo(chair.Transform.Position - new Vector3(0, 0, 4.8f));
        // not in one place with her, or they would push each other off
        fight.Heroes[1].Movement.WarpTo(bruna.Transform.Position + new Vector3(3, 0, 0));
        // This walk leads away from the chair, from 4.8 m to 12 m, so the press has to win over an
        // order already given.
        bruna.Movement.NavigateTo(chair.Transform.Position - new Vector3(0, 0, 12));
        PressFirstCard();
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
    }

    [Fact]
    public void Whoever_is_pressed_far_from_a_great_blow_runs_there_and_strikes_nobody_before()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair", "dust-bunny");
        var (bruna, door, chair) = (fight.Heroes[0], fight.Heroes[0].Own(), fight.Foes[0]);
        var blow = AwaitBlow();
        var towards = bruna.Transform.Position - chair.Transform.Position;
        // Keeps the direction from chair to hero and sets the length to 8 m: if she stood 4 m off,
        // the factor is 8 / 4 = 2.
        bruna.Movement.WarpTo(chair.Transform.Position + towards * (8 / towards.Length()));
        fight.Foes[1].Transform.Position = bruna.Transform.Position + new Vector3(0, 0, 1);
        // Makes sure that the card claims to stop the blow from here. Otherwise the run below
        // would not be owed.
        Assert.True(GreatBlows.Stops(door, blow));
        PressFirstCard();
        Arena.For(0.1f);
        // The card is still unplayed after the press, although a bunny stands 1 m away: it is kept
        // for the chair.
        Assert.Equal(AbilityPhase.Idle, door.Phase);
        // The blow counts as answered while she is still running, not only when she strikes.
        Assert.True(GreatBlows.IsAnswered(blow, fight.Heroes));
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
    }

    /// <summary>Also at the last moment, and by somebody who has just turned away.</summary>
    [Theory]
    [InlineData(0.4f)]
    [InlineData(0.7f)]
    [InlineData(1.2f)]
    public void However_far_a_hero_has_to_run_the_blow_waits_if_the_card_said_that_it_stops_it(float left)
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var (bruna, chair) = (fight.Heroes[0], fight.Foes[0]);
        var blow = AwaitBlow();
        Arena.Until(() => blow.RemainingCharge < left, 4);
        var away = new Vector3(0, 0, -1);
        float metres = 12;
        // Comes closer by 0.1 m at a time, from 11.9 m on, and stops at the first distance from
        // which the card claims to stop the blow. That is the hardest promise it makes with this
        // much time left. The loop runs no frames itself.
        do bruna.Movement.WarpTo(chair.Transform.Position + away * (metres -= 0.1f));
        while (!GreatBlows.Stops(bruna.Own(), blow));
        bruna.Movement.NavigateTo(chair.Transform.Position + away * 16);
        PressFirstCard();
        Assert.Same(blow, bruna.RunsToStop);
        AwaitEnd(blow);
        Assert.True(blow.WasCalledOff);
    }

    [Fact]
    public void Who_gets_dizzy_on_the_way_to_a_great_blow_has_not_been_pressed_without_a_word()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var (bruna, chair) = (fight.Heroes[0], fight.Foes[0]);
        AwaitBlow();
        bruna.Movement.WarpTo(chair.Transform.Position - new Vector3(0, 0, 9));
        List<AbilityAvailabilityState> told = [];
        // Subscribed before the press, so that a refusal at the press itself would be seen too.
        // The list must hold exactly one message in the end.
        using var telling = bruna.AbilitySet.AbilityCastFailed.Subscribe(told.Add);
        PressFirstCard();
        // No frame runs between press and dizziness, so she is caught with the run still before
        // her.
        MakeDizzy(bruna.Stats);
        Arena.For(0.2f);
        Assert.Equal([AbilityAvailabilityState.AbilityDisabled], told);
    }

    /// <summary>No press may vanish without a word.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_is_on_the_way_when_somebody_else_stops_a_great_blow_stops_the_next_one_or_says_that_none_is_left(bool isAnother)
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair", "creaky-chair");
        var bruna = fight.Heroes[0];
        Arena.For(3);
        Ability[] blows = [.. fight.Foes.Select(static chair => GreatBlows.Of(chair).First())];
        bruna.Movement.WarpTo(fight.Foes[0].Transform.Position - new Vector3(0, 0, 8));
        // With only the first chair winding up, there is nothing left to run to once that blow is
        // dropped.
        foreach (var blow in isAnother ? blows : blows[..1]) blow.StartChannelling(fight.Heroes[1].Stats);
        int spared = 0;
        using var telling = bruna.ObserveSpared.Subscribe(_ => spared++);
        PressFirstCard();
        // Either chair may be chosen when both wind up, so the test asks which one it was and
        // takes the other as the second.
        var first = bruna.RunsToStop!;
        Arena.For(0.3f);
        first.Cancel();
        Arena.For(0.1f);
        // She is told that she was spared only if no other blow is left. With a second one she
        // runs on in silence.
        Assert.Equal(isAnother ? 0 : 1, spared);
        var second = Array.Find(blows, blow => blow != first)!;
        Assert.Equal(isAnother ? second : null, bruna.RunsToStop);
        if (!isAnother) return;
        AwaitEnd(second);
        Assert.True(second.WasCalledOff);
    }

    /// <summary>Nobody moves by themselves in somebody else's showtime. What was rushed before must not last into the next room.</summary>
    [Fact]
    public void Nobody_rushes_on_when_the_great_blow_is_over_not_even_in_a_showtime()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair");
        var (bruna, odell) = (fight.Heroes[0], fight.Heroes[1]);
        var blow = AwaitBlow();
        bruna.Movement.WarpTo(fight.Foes[0].Transform.Position - new Vector3(0, 0, 9));
        PressFirstCard();
        Arena.For(0.1f);
        // Shows that the rush has begun. Without this the last check would also pass for a hero
        // who never ran.
        Assert.True(bruna.Object.Get<Walker>()!.MindsNobody);
        // The showtime belongs to the other hero and starts during the run, so the blow ends while
        // it is on.
        Combat.RegisterShowTimeEvent(odell.Stats, odell.Own());
        Arena.For(0.1f);
        blow.Cancel();
        Arena.For(0.1f);
        Assert.False(bruna.Object.Get<Walker>()!.MindsNobody);
    }

    /// <summary>Of a bunch that strikes together the card says that it stops them all.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void Whoever_runs_to_one_of_a_bunch_stops_all_that_their_card_reaches(int side)
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair", "creaky-chair");
        var (bruna, chairs) = (fight.Heroes[0], fight.Foes);
        Arena.For(3);
        // Bruna stands 9 m before the first chair, so the second is 11.5 m from her with side 1
        // and 6.5 m with side -1. She must stop both, whether the one she runs to is the nearer or
        // the farther.
        chairs[1].Transform.Position = chairs[0].Transform.Position + new Vector3(0, 0, 2.5f * side);
        bruna.Movement.WarpTo(chairs[0].Transform.Position - new Vector3(0, 0, 9));
        Ability[] blows = [.. chairs.Select(static chair => GreatBlows.Of(chair).First())];
        foreach (var blow in blows) blow.StartChannelling(fight.Heroes[1].Stats);
        Arena.For(0.9f);
        PressFirstCard();
        Assert.NotNull(bruna.RunsToStop);
        Assert.All(blows, blow => Assert.True(GreatBlows.IsAnswered(blow, fight.Heroes)));
        foreach (var blow in blows) AwaitEnd(blow);
        Assert.All(blows, static blow => Assert.True(blow.WasCalledOff));
    }
}
