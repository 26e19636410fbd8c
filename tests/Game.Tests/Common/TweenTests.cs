/*
 * Checks tweens as they run over game frames, both as tasks from TweenTask and as coroutine steps
 * from Tween. A test starts a tween, advances the GameFixture by a number of frames with a chosen
 * length, and compares the values passed to the callback. GameTime.Scale is shared by the whole
 * game, so the pause test sets it back to 1 as part of its course. Runner gives the coroutine
 * version a behaviour to run on.
 */
using System.Collections;
using Engine.Loop;
using Engine.Objects;
using Engine.Tests;
using Talvik.Common.Tween;

namespace Game.Tests.Common;

public class TweenTests
{
    /// <summary>
    /// These durations have no exact float form, so total time divided by duration may land beside
    /// a whole number. Even then the result must be the end of the last pass and not the start of
    /// another.
    /// </summary>
    [Theory]
    [InlineData(0.85f, 3)]
    [InlineData(0.7f, 7)]
    public void A_repeated_tween_ends_on_its_end_value(float duration, int loops)
    {
        var parameters = new TweenParameters(TweenCurve.Linear, EaseEnd.In, duration, delay: 0, loops: loops);
        Assert.Equal(1, TweenUtils.EvaluateCurve(parameters, parameters.TotalDuration));
    }

    [Fact]
    public void The_first_value_comes_inside_the_call_and_the_last_is_exactly_the_end()
    {
        using var game = new GameFixture();
        var values = new List<float>();
        var parameters = new TweenParameters(TweenCurve.Linear, EaseEnd.In, 0.5f, 0, reverseCurve: true);
        var run = TweenUtils.TweenTask(parameters, 10, 20, values.Add);
        // Reversed, the run from 10 to 20 begins at 20, and this value arrives before any frame
        // has passed.
        Assert.Equal([20], values);
        game.Frames(2, 0.1f);
        // The shorter frame brings the time to 0.29 s of 0.5 s: 20 - 10 * 0.58 = 14.2. Two more
        // frames reach 0.49 s, and the next one passes the end and is held at 10. The remaining
        // frames add no value.
        game.Frames(1, 0.09f);
        Assert.False(run.IsCompleted);
        game.Frames(5, 0.1f); // beyond the end
        Assert.True(run.IsCompletedSuccessfully);
        Assert.Equal([20, 18, 16, 14.2f, 12.2f, 10.2f, 10], values, (a, b) => MathF.Abs(a - b) < 1e-4f);
        Assert.Equal(10, values[^1]);
    }

    /// <summary>
    /// Even an endless tween must finish here. With no duration it would otherwise repeat without
    /// ever advancing.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(0, -1, 1)]
    [InlineData(-1, 1, 1)]
    public void Without_time_to_move_the_end_comes_at_once(float duration, int loops, int calls)
    {
        using var game = new GameFixture();
        var values = new List<float>();
        Assert.True(TweenUtils.TweenTask(new TweenParameters(TweenCurve.Sine, EaseEnd.In, duration, 0, loops: loops),
            values.Add).IsCompletedSuccessfully);
        Assert.Equal(Enumerable.Repeat(1f, calls), values);
    }

    [Fact]
    public void A_cancelled_tween_ends_in_the_same_frame_and_leaves_its_last_value()
    {
        using var game = new GameFixture();
        var source = new CancellationTokenSource();
        float value = -1;
        var run = TweenUtils.TweenTask(new TweenParameters(TweenCurve.Linear, EaseEnd.In, 1, 0, loops: -1), v => value = v, null,
            source.Token);
        // 12.5 s put the tween in the middle of its thirteenth pass, so 0.5 is the value to keep.
        // The tolerance covers the summed frame times.
        game.Frames(125, 0.1f); // endless
        source.Cancel();
        game.Frames(1);
        Assert.True(run.IsCanceled);
        Assert.Equal(0.5f, value, 0.001f);
    }

    [Fact]
    public void A_curve_that_shoots_over_stays_between_two_values()
    {
        using var game = new GameFixture();
        var (raw, mixed, places) = (new List<float>(), new List<float>(), new List<Vector3>());
        var parameters = new TweenParameters(TweenCurve.Back, EaseEnd.InOut, 1, 0);
        TweenUtils.TweenTask(parameters, raw.Add);
        TweenUtils.TweenTask(parameters, 2, 3, mixed.Add);
        TweenUtils.TweenTask(parameters, Vector3.One, Vector3.Zero, places.Add);
        game.Frames(70);
        // The plain overload passes the overshoot on, whereas the overloads with two end values
        // hold the fraction between 0 and 1.
        Assert.True(raw.Min() < -0.09f && raw.Max() > 1.09f);
        Assert.Equal((2, 3), (mixed.Min(), mixed.Max()));
        Assert.Equal((0, 1), (places.Min(place => place.Y), places.Max(place => place.Y)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_paused_game_stops_tweens_of_game_time_and_no_others(bool scaled)
    {
        using var game = new GameFixture();
        var runner = new SceneObject("runner", game.Scene).Add<Runner>();
        var parameters = new TweenParameters(TweenCurve.Linear, EaseEnd.In, 0.5f, 0.3f, useScaledTime: scaled);
        float task = -1, steps = -1;
        GameTime.Scale = 0;
        TweenUtils.TweenTask(parameters, value => task = value).Detach();
        runner.Go(TweenUtils.Tween(parameters, 0, 10, value => steps = value));

        // 0.2 s are less than the delay of 0.3 s, so not even the first value has been reported
        // and both variables keep their -1.
        game.Frames(2, 0.1f);
        Assert.Equal((-1, -1), (task, steps)); // both wait
        // 1.2 s exceed delay and duration together, 0.8 s, but only for tweens on unscaled time.
        // With a scale of 0, game time has not moved, and the delay is still waiting.
        game.Frames(10, 0.1f);
        Assert.Equal(scaled ? (-1, -1) : (1, 10), (task, steps));
        GameTime.Scale = 1;
        game.Frames(10, 0.1f);
        Assert.Equal((1, 10), (task, steps));
    }

    [Fact]
    public void Running_tweens_cost_no_memory()
    {
        using var game = new GameFixture();
        for (int i = 0; i < 300; i++)
        {
            // The remainder picks each of the first eleven curves in turn, and the parity of i
            // mixes scaled with unscaled time. Endless loops keep all 300 running while memory is
            // measured.
            var parameters = new TweenParameters((TweenCurve)(i % 11), EaseEnd.InOut, 1, 0, loops: -1, useScaledTime: i % 2 == 0);
            new SceneObject("moving", game.Scene).Add<Tweener>().Moving(parameters, new Rise()).Play();
        }
        // One-time allocations, such as growing buffers, have to happen before the measurement,
        // since the comparison below allows not a single byte.
        game.Frames(100);

        // This counter covers the calling thread only, so it sees the work that Frames does on the
        // test's own thread.
        long before = GC.GetAllocatedBytesForCurrentThread();
        game.Frames(100);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    private sealed class Runner : Behaviour
    {
        public void Go(IEnumerator steps) => Run(steps);
    }
}
