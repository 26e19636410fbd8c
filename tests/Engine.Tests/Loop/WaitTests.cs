/*
 * Checks waits, timers and detached tasks against a game that is stepped by hand. Each test starts
 * its tasks first and then runs frames, since time passes only there and a wait ends only when a
 * frame, an answer or a cancel ends it. Results go into local lists and counters. The fixture
 * fails a test at its end over any logged problem left in its list, so tests that expect one clear
 * the list.
 */
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using R3;

namespace Engine.Tests.Loop;

public class WaitTests
{
    [Fact]
    public void Game_time_can_stand_still_while_real_time_goes_on()
    {
        using var game = new GameFixture();
        var done = new List<string>();
        After(Wait.Seconds(0.5f), "scaled");
        After(Wait.RealSeconds(0.5f), "real");
        // Without a time provider the stream timer follows game time and stands still with it.
        Observable.Timer(TimeSpan.FromSeconds(0.5)).Subscribe(_ => done.Add("timer"));
        Observable.Timer(TimeSpan.FromSeconds(0.5), StreamTime.Real).Subscribe(_ => done.Add("real timer"));

        GameTime.Scale = 0;
        // 40 frames of 1/60 s are 0.67 s: enough for the real waits of 0.5 s, while game time
        // gains nothing.
        game.Frames(40);
        Assert.Equal(["real timer", "real"], done);
        GameTime.Scale = 2;
        // At double speed 16 frames give 0.53 s of game time. 15 would hit 0.5 exactly and hang on
        // rounding.
        game.Frames(16);
        Assert.Equal(["real timer", "real", "timer", "scaled"], done);

        // Runs up to its await when called, so both waits have begun before the scale changes.
        async void After(FrameWait wait, string name)
        {
            await wait;
            done.Add(name);
        }
    }

    /// <summary>A screen that closes in a callback must find the next one open, or there is a gap between them.</summary>
    [Fact]
    public void What_follows_an_answer_runs_inside_it_and_a_second_answer_is_ignored()
    {
        using var game = new GameFixture();
        var told = new List<string>();
        Action<string> answer = null!;
        Ask().Detach();
        // Answers in frames 1 and 2. The first call has to run the rest of Ask before it returns,
        // which puts "yes" ahead of "answered"; the second call adds no other "yes".
        game.Loop.On(FramePhase.Behaviours, () =>
        {
            if (GameTime.Frame > 2) return;
            answer("yes");
            told.Add("answered");
        });
        game.Frames(3);
        Assert.Equal(["yes", "answered", "answered"], told);

        async Task Ask() => told.Add(await Wait.Answer<string>(callback => answer = callback));
    }

    [Fact]
    public void A_cancelled_wait_ends_in_the_same_frame()
    {
        using var game = new GameFixture();
        var source = new CancellationTokenSource();
        // No frame has this number, so a wait that never ended shows up.
        long ended = -1;
        WaitLong().Detach();
        // The cancel comes from a late phase, and the task must still finish before frame 4
        // begins. A cancelled task also counts as no problem, or the fixture would fail the test.
        game.Loop.On(FramePhase.Late, () =>
        {
            if (GameTime.Frame == 3) source.Cancel();
        });
        game.Frames(5);
        Assert.Equal(3, ended);

        async Task WaitLong()
        {
            try
            {
                await Wait.Seconds(100, source.Token);
            }
            finally
            {
                ended = GameTime.Frame;
            }
        }
    }

    [Fact]
    public void A_wait_that_is_cancelled_by_its_own_condition_ends_once()
    {
        using var game = new GameFixture();
        var source = new CancellationTokenSource();
        int ended = 0;
        WaitForCancelling().Detach();
        game.Frames(3);
        Assert.Equal(1, ended);

        async Task WaitForCancelling()
        {
            try
            {
                await Wait.Until(Cancel, source.Token);
            }
            finally
            {
                ended++;
            }
        }

        bool Cancel()
        {
            // The condition cancels its own wait and then reports success, so two reasons to end
            // meet in one call. Only one of them may resume the task.
            if (GameTime.Frame > 0) source.Cancel();
            return GameTime.Frame > 0;
        }
    }

    [Fact]
    public void A_condition_that_fails_ends_its_task_and_is_reported_once()
    {
        using var game = new GameFixture();
        WaitForNothing().Detach();
        // The condition throws in frame 2. Three more frames follow, in which it would throw and
        // be reported again if it were still asked.
        game.Frames(5);
        Assert.Equal(["InvalidOperationException: broken"], game.Problems);
        game.Problems.Clear();

        static async Task WaitForNothing() =>
            await Wait.Until(static () => GameTime.Frame < 2 ? false : throw new InvalidOperationException("broken"));
    }

    [Fact]
    public void A_timer_that_sets_itself_anew_fires_once_a_frame()
    {
        using var game = new GameFixture();
        int fired = 0;
        ITimer? timer = null;
        timer = StreamTime.Real.CreateTimer(_ =>
        {
            // Asks to fire again without delay. A timer served again within the same frame would
            // run on to 100, a limit that makes the test fail instead of hang.
            if (++fired < 100) timer!.Change(TimeSpan.Zero, Timeout.InfiniteTimeSpan);
        }, null, TimeSpan.Zero, Timeout.InfiniteTimeSpan);
        game.Frames(3);
        Assert.Equal(3, fired);
    }

    [Fact]
    public void Work_of_other_threads_comes_back_to_the_frame_and_its_failure_is_reported()
    {
        using var game = new GameFixture();
        int home = Environment.CurrentManagedThreadId, came = 0;
        Work().Detach();
        // Steps frames on the test's own thread until the failure is noted. The thread number is
        // stored before the throw, so it is there by then.
        SpinWait.SpinUntil(() =>
        {
            game.Frames(1);
            return game.Problems.Count > 0;
        }, TimeSpan.FromSeconds(30));
        Assert.Equal(home, came);
        Assert.Equal(["InvalidOperationException: broken"], game.Problems);
        game.Problems.Clear();

        async Task Work()
        {
            // The pause makes the await really give up the thread; a finished task would go
            // straight on and prove nothing.
            await Task.Run(() => Thread.Sleep(10));
            came = Environment.CurrentManagedThreadId;
            throw new InvalidOperationException("broken");
        }
    }

    /// <summary>A test runner waits until all that it was told of has ended. What goes on in a later frame would never end.</summary>
    [Fact]
    public void No_test_runner_is_told_of_what_goes_on_in_later_frames()
    {
        using var game = new GameFixture();
        var runner = new CountingRunner();
        // An async void method reports to the current context when it starts. No frame is run, so
        // both the wait and the delayed destruction are still open when the count is read.
        SynchronizationContext.SetSynchronizationContext(runner);
        Later().Detach();
        new SceneObject("gone soon", game.Scene).Destroy(after: 1);
        Assert.Equal(0, runner.Told);

        static async Task Later() => await Wait.Seconds(1);
    }

    [Fact]
    public void Frames_without_events_cost_no_memory()
    {
        using var game = new GameFixture();
        for (int i = 0; i < 20; i++) new SceneObject("busy", game.Scene).Add<Busy>();
        Observable.EveryUpdate().Subscribe(_ => { });
        Loop();
        // Lets first-time costs pass before the measurement, which then allows not a single byte
        // over 100 frames.
        game.Frames(50);

        long before = GC.GetAllocatedBytesForCurrentThread();
        game.Frames(100);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        // The limit of 1000 lies far above the 150 frames run here, so the loop keeps waiting
        // throughout the measurement.
        async void Loop()
        {
            while (game.Loop.Clock.Frame < 1000) await Wait.NextFrame();
        }
    }

    private sealed class Busy : Behaviour
    {
        /// <summary>
        /// Moves in every frame and reads the world transform later in it, so the measured frames
        /// include real transform work.
        /// </summary>
        protected override void OnFrame() => Transform.LocalPosition += Vector3.UnitX * GameTime.Delta;
        protected override void OnLateFrame() => _ = Transform.World;
    }

    private sealed class CountingRunner : SynchronizationContext
    {
        public int Told { get; private set; }

        public override void OperationStarted() => Told++;
    }
}
