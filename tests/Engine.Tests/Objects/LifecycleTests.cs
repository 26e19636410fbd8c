/*
 * Pins down when behaviours are created, enabled, started, run and destroyed, and how copies,
 * steps and transforms behave. The private behaviours at the end write what happens to them into
 * the shared list Calls, and the tests compare that list with an exact order. Objects take part
 * once they hang in game.Scene, and game.Frames moves time on. Switching an object acts inside the
 * call, while starting waits for a frame.
 */
using System.Collections;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Tests.Objects;

public class LifecycleTests
{
    /// <summary>
    /// Static, so that the nested behaviours and their static steps can write to it without knowing
    /// the test. That works because xUnit runs the tests of one class one after another.
    /// </summary>
    private static readonly List<string> Calls = [];

    /// <summary>
    /// xUnit makes a new instance for each test, so each begins with an empty list.
    /// </summary>
    public LifecycleTests() => Calls.Clear();

    [Fact]
    public void A_copy_is_created_and_enabled_inside_the_call_and_started_before_its_first_frame()
    {
        using var game = new GameFixture();
        // The template hangs in no scene and stays silent itself: each call is listed once below,
        // and those are the copy's.
        var template = new SceneObject("a");
        template.Add<Witness>();
        new SceneObject("b", template).Add<Witness>();

        template.Copy();
        // The whole tree is created, parent first, before any part is enabled, so OnEnabled can
        // count on its neighbours having been created.
        Assert.Equal(["a created", "b created", "a enabled", "b enabled"], Calls);

        Calls.Clear();
        game.Frames(1);
        // Phases run across all objects: both behaviours finish one phase before either enters the
        // next.
        Assert.Equal(["a started", "b started", "a frame", "b frame", "a late", "b late", "a placing", "b placing"], Calls);
    }

    [Fact]
    public void A_behaviour_that_needs_no_frames_gets_none_until_it_asks_again_even_if_it_is_shown_anew()
    {
        using var game = new GameFixture();
        var sleeper = new SceneObject("sleeper", game.Scene).Add<Sleeper>();
        game.Frames(3);
        sleeper.Object.Active = false;
        sleeper.Object.Active = true;
        game.Frames(3);
        // The first frame switched NeedsFrames off, and hiding and showing must not switch it on
        // again.
        Assert.Equal(1, sleeper.Frames);

        sleeper.Object.Active = false;
        // Waking a hidden behaviour is remembered but gives it no frames yet. The second one comes
        // only after it is shown.
        sleeper.Wake();
        game.Frames(3);
        sleeper.Object.Active = true;
        game.Frames(3);
        Assert.Equal(2, sleeper.Frames);
    }

    [Fact]
    public void Hidden_things_are_created_when_first_shown_and_hear_of_every_switch()
    {
        using var game = new GameFixture();
        // Hidden before the child gets its behaviour, so nothing is created, not even during the
        // two frames.
        var parent = new SceneObject("parent", game.Scene) { Active = false };
        var child = new SceneObject("child", parent);
        child.Add<Witness>();
        game.Frames(2);
        Assert.Empty(Calls);

        parent.Active = true;
        parent.Active = false;
        parent.Active = true;
        // Created comes once, at the first showing. Later switches bring only enabled and
        // disabled, even with no frame between them.
        Assert.Equal(["child created", "child enabled", "child disabled", "child enabled"], Calls);

        Calls.Clear();
        // Destroy only marks the child. It still lives through the next frame, is started and run
        // there, and is then disabled and destroyed before placing would come.
        child.Destroy();
        Assert.Empty(Calls);
        game.Frames(1);
        Assert.Equal(["child started", "child frame", "child late", "child disabled", "child destroyed"], Calls);
        Assert.Null(child.Get<Witness>());
    }

    [Fact]
    public void What_appears_during_a_frame_is_started_and_placed_before_that_frame_is_drawn()
    {
        using var game = new GameFixture();
        // The object is born in the late phase, after the frame calls, so it hears neither "frame"
        // nor "late" this time, yet it must still be started and placed.
        game.Loop.On(FramePhase.Late, () =>
        {
            if (game.Scene.Roots.Count == 0) new SceneObject("new", game.Scene).Add<Witness>();
        });
        game.Frames(1);
        Assert.Equal(["new created", "new enabled", "new started", "new placing"], Calls);
    }

    [Fact]
    public void References_inside_a_template_lead_to_the_copys_own_parts()
    {
        using var game = new GameFixture();
        var template = new SceneObject("template");
        var inner = new SceneObject("inner", template).Add<Witness>();
        var pointer = template.Add<Pointer>();
        var outside = new SceneObject("outside", game.Scene);
        // References are followed in three shapes: an array, a plain field, and a field inside a
        // nested object.
        pointer.Targets = [inner, inner];
        pointer.Outside = outside;
        pointer.RunTime = 5;
        pointer.Record = new Pointer.Inline { Target = inner.Transform };

        // Copying one behaviour copies the whole object it sits on, children included, or there
        // would be no "inner" to find below.
        var copy = pointer.Copy();

        var own = copy.Object.Find("inner")!;
        Assert.NotSame(inner.Object, own);
        Assert.All(copy.Targets, target => Assert.Same(own.Get<Witness>(), target));
        Assert.Same(own.Transform, copy.Record!.Target);
        // What lies outside the copied tree is shared and not copied, and RunTime, a property and
        // not a field, starts anew at 0.
        Assert.Same(outside, copy.Outside);
        Assert.Equal(0, copy.RunTime);
    }

    [Fact]
    public void Steps_rest_as_they_say_and_end_when_their_object_is_hidden()
    {
        using var game = new GameFixture();
        var walker = new SceneObject("walker", game.Scene).Add<Walker>();
        game.Frames(1);
        Assert.Equal(["one", "inner"], Calls);
        // The inner pause lasts 0.5 seconds. Five frames of 0.05 make 0.25, and the six that
        // follow bring it to 0.55, when "two" is due.
        game.Frames(5, 0.05f);
        Assert.Equal(["one", "inner"], Calls);
        game.Frames(6, 0.05f);
        Assert.Equal(["one", "inner", "two"], Calls);
        walker.Object.Active = false;
        walker.Object.Active = true;
        // These 2.5 seconds would be enough for the last pause of 1. "three" stays out because
        // hiding ended the steps, and "one" does not return because OnStarted runs only once.
        game.Frames(50, 0.05f);
        Assert.Equal(["one", "inner", "two"], Calls);
    }

    [Fact]
    public void Children_move_with_their_parent_and_keep_their_place_when_taken_off()
    {
        using var game = new GameFixture();
        var parent = new SceneObject("parent", game.Scene);
        var child = new SceneObject("child", parent);
        child.Transform.LocalPosition = new Vector3(0, 0, 2);
        parent.Transform.Position = new Vector3(1, 0, 0);
        parent.Transform.EulerAngles = new Vector3(0, 90, 0);

        AssertNear(new Vector3(3, 0, 0), child.Transform.Position); // 90 degrees look along +x
        AssertNear(Vector3.UnitX, child.Transform.Forward);
        // Without a parent the local values must take over what the parent gave: its turn of 90
        // degrees and its offset.
        child.SetParent(null);
        AssertNear(new Vector3(3, 0, 0), child.Transform.Position);
        AssertNear(new Vector3(0, 90, 0), child.Transform.EulerAngles);
    }

    /// <summary>
    /// Angles are expected back between 0 and 360, so 330 must not return as -30. Looking straight
    /// down at 90, turn and roll share one axis, and the whole turn has to come back in y.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 250, 0)]
    [InlineData(330, 10, 200)]
    [InlineData(90, 45, 0)]
    public void Angles_come_back_as_they_were_given(float x, float y, float z) =>
        AssertNear(new Vector3(x, y, z), Angles.FromRotation(Angles.ToRotation(new Vector3(x, y, z))), 0.05f);

    private static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.001f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, got {actual}");

    private sealed class Sleeper : Behaviour
    {
        public int Frames { get; private set; }

        public void Wake() => NeedsFrames = true;

        /// <summary>
        /// Counts the frame and asks for no more, so each further count proves that somebody called
        /// Wake.
        /// </summary>
        protected override void OnFrame() => (Frames, NeedsFrames) = (Frames + 1, false);
    }

    /// <summary>
    /// Reports its calls under its object's name, which lets one list show the order between
    /// several objects.
    /// </summary>
    private sealed class Witness : Behaviour
    {
        protected override void OnCreated() => Say("created");
        protected override void OnEnabled() => Say("enabled");
        protected override void OnStarted() => Say("started");
        protected override void OnFrame() => Say("frame");
        protected override void OnLateFrame() => Say("late");
        protected override void OnPlacing() => Say("placing");
        protected override void OnDisabled() => Say("disabled");
        protected override void OnDestroyed() => Say("destroyed");
        private void Say(string what) => Calls.Add($"{Object.Name} {what}");
    }

    private sealed class Pointer : Behaviour
    {
        public Witness[] Targets = [];
        public SceneObject? Outside;
        public Inline? Record;
        public int RunTime { get; set; }

        public sealed class Inline
        {
            public Transform? Target;
        }
    }

    private sealed class Walker : Behaviour
    {
        protected override void OnStarted() => Run(Steps());

        private static IEnumerator Steps()
        {
            Calls.Add("one");
            // Yielding another enumerator runs it to its end first, so "two" waits for the pause
            // in Inner.
            yield return Inner();
            Calls.Add("two");
            yield return new Pause(1);
            Calls.Add("three");
        }

        private static IEnumerator Inner()
        {
            Calls.Add("inner");
            yield return new Pause(0.5f);
        }
    }
}
