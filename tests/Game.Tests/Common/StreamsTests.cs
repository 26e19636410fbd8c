/*
 * Checks the stream operators for repeating and retrying, and the countdown callback. Sources are
 * events published by hand or deferred streams that fail on each subscription, so a counter shows
 * how often they were tried. Only the retry with a delay needs a GameFixture, because its waiting
 * runs on game frames.
 */
using Engine.Streams;
using Engine.Tests;
using R3;
using Talvik.Common.Streams;

namespace Game.Tests.Common;

public class StreamsTests
{
    [Fact]
    public void A_value_is_repeated_at_its_own_signal_until_the_next_one_comes()
    {
        var values = new Event<string>();
        var signals = new Dictionary<string, Event<Unit>> { ["a"] = new(), ["b"] = new() };
        var seen = new List<string>();
        values.RepeatWhen(value => signals[value]).Subscribe(seen.Add);

        values.Publish("a");
        signals["a"].Publish(Unit.Default);
        values.Publish("b");
        // By now "b" has replaced "a", so the signal of "a" must add nothing.
        signals["a"].Publish(Unit.Default);
        signals["b"].Publish(Unit.Default);
        Assert.Equal(["a", "a", "b", "b"], seen);
    }

    [Fact]
    public void A_failing_stream_is_tried_as_often_as_allowed()
    {
        using var game = new GameFixture();
        int tries = 0;
        Exception? end = null;
        // Defer runs its factory per subscription, so the message carries the number of the try
        // that produced the error.
        var failing = Observable.Defer(() => Observable.Throw<int>(new TimeoutException($"{++tries}")));
        failing.OnErrorRetry<int, TimeoutException>(null, 3, new Rest()).Subscribe(_ => { }, result => end = result.Exception);
        Assert.Equal(1, tries);
        // The 2.5 s cover both waits of 1 s. The limit of 3 includes the first try, and the last
        // error reaches the subscriber.
        game.Frames(25, 0.1f);
        Assert.Equal((3, "3"), (tries, end?.Message));

        failing.OnErrorRetry<int, FormatException>(null, 3).Subscribe(_ => { }, result => end = result.Exception);
        Assert.Equal((4, "4"), (tries, end?.Message)); // another kind of error
    }

    [Fact]
    public void Many_attempts_do_not_pile_up()
    {
        int tries = 0;
        Observable.Defer(() => Observable.Throw<int>(new TimeoutException($"{++tries}")))
            .OnErrorRetry<int, TimeoutException>(null, 100_000).Subscribe(_ => { }, _ => { });
        // Without a delay the retries finish inside Subscribe. Nesting one call per retry would
        // exhaust the stack at this count.
        Assert.Equal(100_000, tries);
    }

    /// <summary>
    /// With nothing to wait for, the flag decides whether the callback runs during construction.
    /// Later counts do not run it again, as the first row shows.
    /// </summary>
    [Theory]
    [InlineData(0, true, 1)]
    [InlineData(0, false, 0)]
    [InlineData(2, true, 1)]
    [InlineData(3, true, 0)]
    public void Two_events_complete_what_waits_for_at_most_two(int expected, bool atOnce, int completed)
    {
        int ran = 0;
        var latch = new CountCallback(expected, () => ran++, atOnce);
        latch.CountDown();
        latch.CountDown();
        Assert.Equal(completed, ran);
    }

    private sealed class Rest : IRetryStrategy
    {
        public TimeSpan GetNextDelay() => TimeSpan.FromSeconds(1);
    }
}
