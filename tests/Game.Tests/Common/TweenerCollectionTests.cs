/*
 * Checks the queue that plays a widget's animations by trigger tag. Button builds one player and
 * one rising target per row, all with the same index, and hands them to a TweenerCollection. A
 * test triggers tags, lets time pass with For, and reads Heights to see which animation is running
 * and which have been put back to 0. Ends counts the completion signals, which come when the queue
 * has run empty and not after each animation.
 */
using Engine.Objects;
using Engine.Tests;
using R3;
using Talvik.Common.Tween;

namespace Game.Tests.Common;

public class TweenerCollectionTests
{
    [Fact]
    public void Triggered_animations_play_one_after_another_and_are_put_back()
    {
        using var button = new Button(("flash", false), ("shake", false), ("flash", false));
        button.Tweens.PlayNextTween("nothing");
        // The tag "flash" belongs to two rows, and both play before "shake". The spellings "Shake"
        // and "shake" together lead to one run of the second row.
        button.Tweens.PlayNextTweens(["flash", "Shake"]);
        button.For(0.5f);
        button.Tweens.PlayNextTween("shake");
        Assert.Equal("50 0 0", button.Heights);
        button.For(1);
        Assert.Equal("0 0 50", button.Heights);
        button.For(1);
        // At 2.5 s the third animation is half done. Two have already finished, yet no completion
        // has been signalled.
        Assert.Equal(("0 50 0", 0), (button.Heights, button.Ends));
        button.For(1);
        Assert.Equal(("0 0 0", 1), (button.Heights, button.Ends));
    }

    [Fact]
    public void One_that_may_be_interrupted_gives_way()
    {
        using var button = new Button(("idle", true), ("press", false));
        button.Tweens.PlayNextTween("idle");
        button.For(0.5f);
        button.Tweens.PlayNextTween("press");
        // No frame has passed since the trigger, so the interrupted animation is put back inside
        // the call itself.
        Assert.Equal("0 0", button.Heights);
        button.For(0.5f);
        Assert.InRange(button.Targets[1].Height, 0.4f, 0.6f);
        Assert.Equal(0, button.Targets[0].Height);
    }

    [Fact]
    public void After_a_stop_the_last_one_ends_in_peace_and_later_triggers_still_count()
    {
        using var button = new Button(("a", false), ("b", false));
        button.Tweens.PlayNextTweens(["a", "b"]);
        button.For(0.5f);
        // Stopping drops what is waiting, here "b", but lets the running animation finish. It
        // stays at 50 now and still signals its end later.
        button.Tweens.StopAll();
        Assert.Equal("50 0", button.Heights);
        button.For(1);
        Assert.Equal(("0 0", 1), (button.Heights, button.Ends));

        button.Tweens.PlayNextTween("a");
        button.For(0.5f);
        button.Tweens.StopAll();
        // Triggered after the stop, "b" is queued again. It waits 0.5 s for "a" and is therefore
        // about half done one second later.
        button.Tweens.PlayNextTween("b");
        button.For(1);
        Assert.InRange(button.Targets[1].Height, 0.4f, 0.6f);
        button.For(1);
        Assert.Equal(("0 0", 2), (button.Heights, button.Ends));
    }

    [Fact]
    public void The_end_may_trigger_the_next_animation()
    {
        using var button = new Button(("a", false));
        // The trigger comes from inside the completion signal, while the collection is just
        // finishing. Take(1) limits this to one repetition; otherwise each end would start another
        // run.
        using var again = button.Tweens.ObserveTweenComplete().Take(1).Subscribe(_ => button.Tweens.PlayNextTween("a"));
        button.Tweens.PlayNextTween("a");
        button.For(1.5f);
        Assert.InRange(button.Targets[0].Height, 0.3f, 0.6f);
    }

    [Fact]
    public void A_broken_animation_does_not_silence_the_others()
    {
        using var button = new Button(("broken", false), ("good", false));
        // Replaces the player's rising target with one that throws.
        button.Players[0].Moving(Players.Seconds(1), new Broken());
        button.Tweens.PlayNextTween("broken");
        // The exception is reported as a problem of the game and does not reach the caller. The
        // next trigger then shows that the queue is not left blocked.
        Assert.Equal(["InvalidOperationException: broken"], button.Game.Problems);
        button.Game.Problems.Clear();
        button.Tweens.PlayNextTween("good");
        button.For(0.5f);
        Assert.Equal("0 50", button.Heights);
    }

    /// <summary>A widget with a rising target for each trigger tag.</summary>
    private sealed class Button : IDisposable
    {
        public Button(params (string Tag, bool Interrupt)[] rows)
        {
            // Stored as an array first, because the players below must move these very instances;
            // a lazy query would create new ones each time it is read.
            Targets = [.. rows.Select(_ => new Rise())];
            // Inside this class, Players means the property, so the helper class of the same name
            // needs its namespace in front.
            Players = [.. Targets.Select(target =>
                new SceneObject("player", Game.Scene).Add<Tweener>().Moving(Tests.Players.Seconds(1), target))];
            Tweens.With("tweeners", rows.Select((row, i) =>
                new TweenerCollection.TweenerData().With("triggerTag", row.Tag).With("tweener", Players[i])
                    .With("interrupt", row.Interrupt)).ToArray());
            Tweens.ObserveTweenComplete().Subscribe(_ => Ends++);
        }

        public GameFixture Game { get; } = new();
        public TweenerCollection Tweens { get; } = new();
        public Rise[] Targets { get; }
        public Tweener[] Players { get; }
        public int Ends { get; private set; }

        /// <summary>Of all targets, in hundredths.</summary>
        public string Heights => string.Join(' ', Targets.Select(target => MathF.Round(target.Height * 100)));

        /// <summary>
        /// A step of 1/64 s is exact in binary, so the frame times add up without rounding: 0.5 s
        /// are 32 frames, and the expected heights can be compared as text.
        /// </summary>
        public void For(float seconds) => Game.Frames((int)MathF.Round(seconds * 64), 1 / 64f);

        public void Dispose()
        {
            // The collection goes first, while the game that its players live in still exists.
            Tweens.Dispose();
            Game.Dispose();
        }
    }
}
