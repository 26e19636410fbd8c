/*
 * Checks the tween targets, which describe a change to one object, and the interpolators they
 * create. With sets the authored fields by name, GetInterpolator binds the target to its object,
 * Interpolate applies a fraction of the change, and RestoreState puts back what was there before.
 * Play bundles the first steps and returns the interpolator, so that a test can continue or undo
 * the run. Thing, Rect and Image build the objects inside a GameFixture that belongs to the test.
 */
using Engine.Objects;
using Engine.Rendering;
using Engine.Tests;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Data;
using Talvik.Common.Maths;
using Talvik.Common.Tween;

namespace Game.Tests.Common;

public class TweenTargetTests
{
    [Fact]
    public void A_relative_move_counts_from_the_present_place_and_restores_it()
    {
        using var game = new GameFixture();
        var thing = Thing(game);
        thing.LocalPosition = Vector3.UnitX;
        var move = new PositionTweenTarget().With("transform", thing).With("targetValue", new Vector3(0, 2, 0));
        Play(move, 1);
        // The second run starts at (1, 2, 0), where the first one ended. Restoring it therefore
        // leads back there and not to the very first place.
        var second = Play(move, 1);
        Assert.Equal(new Vector3(1, 4, 0), thing.LocalPosition);
        second.RestoreState();
        Assert.Equal(new Vector3(1, 2, 0), thing.LocalPosition);

        // An explicit initial value replaces only the start of the motion: halfway from 0 to 2 is
        // 1. Restoring still returns to the place the object really had.
        var jump = Play(move.With("initialValue", new SerializedOptional<Vector3>(Vector3.Zero)), 0.5f);
        Assert.Equal(new Vector3(0, 1, 0), thing.LocalPosition);
        jump.RestoreState();
        Assert.Equal(new Vector3(1, 2, 0), thing.LocalPosition);
    }

    [Fact]
    public void Two_axes_of_one_object_move_side_by_side()
    {
        using var game = new GameFixture();
        var thing = Thing(game);
        var across = new LocalPositionComponentTweenTarget().With("transform", thing).With("targetValue", 4f).With("axis", Axis.X)
            .GetInterpolator()!;
        var up = new LocalPositionComponentTweenTarget().With("transform", thing).With("targetValue", 2f).With("axis", Axis.Y)
            .GetInterpolator()!;
        // The calls are interleaved on purpose. If either interpolator wrote the whole vector, it
        // would undo the other's axis. The fraction 1.2 is held at 1, so X ends at 4 and not at
        // 4.8.
        across.Interpolate(0.5f);
        up.Interpolate(1);
        across.Interpolate(1.2f);
        Assert.Equal(new Vector3(4, 2, 0), thing.LocalPosition);
        // No axis is set here, and the default is none of the valid ones, so creation already
        // fails.
        Assert.Throws<ArgumentOutOfRangeException>(() =>
            new LocalPositionComponentTweenTarget().With("transform", thing).GetInterpolator());
    }

    [Fact]
    public void Interface_moves_from_its_anchors_unless_told_otherwise()
    {
        using var game = new GameFixture();
        var rect = Rect(game);
        (rect.AnchorMin, rect.AnchorMax, rect.AnchoredPosition) = (Vector2.One, Vector2.One, new Vector2(-10, -10));
        var move = new LocalPositionTweenTarget().With("transform", rect).With("relative", false);
        // No target value is set, so the goal is zero. Measured from the anchors, that is the
        // parent's upper right corner.
        Play(move, 1);
        Assert.Equal(Vector2.Zero, rect.AnchoredPosition);
        // Now zero means the parent's own origin. The anchor is half of 200 away from it on both
        // axes, hence -100.
        Play(move.With("useAnchoredPosition", false), 1);
        Assert.Equal(new Vector2(-100, -100), rect.AnchoredPosition); // the middle of a parent of 200 by 200
    }

    [Fact]
    public void Only_the_chosen_edges_move()
    {
        using var game = new GameFixture();
        var rect = Rect(game);
        // Only the X of the lower anchor stays enabled. It goes from 0.5 towards 0 and reaches
        // 0.25 halfway. The upper anchor keeps 0.5 even though an initial value is given, because
        // both of its edges are switched off.
        var target = new RectTransformAnchorTweenTarget().With("rectTransform", rect).With("targetAnchorMin", Vector2.Zero)
            .With("targetAnchorMax", Vector2.One)
            .With("minY", false).With("maxX", false).With("maxY", false)
            .With("initialAnchorMax", new SerializedOptional<Vector2>(Vector2.Zero));
        var run = Play(target, 0.5f);
        Assert.Equal((new Vector2(0.25f, 0.5f), new Vector2(0.5f)), (rect.AnchorMin, rect.AnchorMax));
        run.RestoreState();
        Assert.Equal(new Vector2(0.5f), rect.AnchorMin);
    }

    [Fact]
    public void A_size_multiplies()
    {
        using var game = new GameFixture();
        var thing = Thing(game);
        thing.LocalScale = new Vector3(2, 3, 4);
        // Relative scaling multiplies instead of adding: 2, 3 and 4 times 2 give 4, 6 and 8. The
        // single-axis target then halves only Z, from 8 to 4.
        Play(new LocalScaleTweenTarget().With("transform", thing).With("targetValue", new Vector3(2)), 1);
        Assert.Equal(new Vector3(4, 6, 8), thing.LocalScale);
        Play(new LocalScaleComponentTweenTarget().With("transform", thing).With("targetValue", 0.5f).With("axis", Axis.Z), 1);
        Assert.Equal(new Vector3(4, 6, 4), thing.LocalScale);
    }

    [Fact]
    public void A_further_turn_happens_in_the_present_pose()
    {
        using var game = new GameFixture();
        var thing = Thing(game);
        // After this yaw the object looks along +X and its right side points to -Z. Pitching about
        // its own right axis turns the view down and leaves that axis alone; pitching about the
        // parent's X axis would leave the view at +X.
        thing.LocalEulerAngles = new Vector3(0, 90, 0);
        Play(new LocalRotationTweenTarget().With("transform", thing).With("targetValue", new Vector3(90, 0, 0)), 1);
        AssertClose(-Vector3.UnitY, thing.Forward);
        AssertClose(-Vector3.UnitZ, thing.Right);

        thing.LocalEulerAngles = new Vector3(0, 90, 0);
        var fixedEnd = new LocalRotationComponentTweenTarget().With("transform", thing).With("targetValue", 10f).With("axis", Axis.Y)
            .With("relative", false);
        // With relative off the target is the end angle itself, so halfway from 30 to 10 is 20.
        Play(fixedEnd.With("initialValue", new SerializedOptional<float>(30)), 0.5f);
        Assert.Equal(20, thing.LocalEulerAngles.Y, 0.01f);
    }

    [Fact]
    public void Whole_turns_are_made_and_taken_back_in_the_world()
    {
        using var game = new GameFixture();
        var parent = Thing(game);
        parent.EulerAngles = new Vector3(0, 0, 90);
        var thing = new SceneObject("child", parent.Object).Transform;
        thing.EulerAngles = new Vector3(0, 20, 0);
        // From 20 to 740 are two full turns. Both angles describe the same pose, so blending the
        // poses would not move at all; the angle itself has to be interpolated.
        var spin = new RotationComponentTweenTarget().With("transform", thing).With("targetValue", 740f).With("axis", Axis.Y)
            .With("local", false).With("relative", false);
        var run = Play(spin, 0.125f); // 90 of 720 degrees
        AssertClose(new Vector3(0, 110, 0), thing.EulerAngles);
        // Moving the parent before the restore shows that the world rotation is put back. A
        // remembered local rotation would now give another result.
        parent.EulerAngles = Vector3.Zero;
        run.RestoreState();
        AssertClose(new Vector3(0, 20, 0), thing.EulerAngles);
    }

    [Fact]
    public void A_switch_turns_on_behind_the_middle()
    {
        using var game = new GameFixture();
        var thing = Thing(game).Object;
        // The threshold is exclusive: at exactly 0.5 the object is still off. The run switches off
        // an object that was on, which is why restoring after fraction 0 must turn it on again.
        var run = Play(new SceneObjectActiveTweenTarget().With("sceneObject", thing), 0.5f);
        Assert.False(thing.Active);
        run.Interpolate(0.51f);
        Assert.True(thing.Active);
        run.Interpolate(0);
        run.RestoreState();
        Assert.True(thing.Active);
    }

    [Theory]
    [InlineData(0.1f, "old")]
    [InlineData(0.2f, "one")]
    [InlineData(0.9f, "two")]
    [InlineData(1, "three")]
    public void Pictures_follow_one_another(float fraction, string expected)
    {
        using var game = new GameFixture();
        var image = Image(game);
        image.Sprite = new Sprite("old");
        // The frames are listed out of order to show that their times decide. The latest frame
        // whose time has been reached is shown, and before 0.2 the old picture stays.
        var frames = new List<ImageSpriteTweenTarget.SpriteData> { Frame("three", 1), Frame("one", 0.2f), Frame("two", 0.5f) };
        var run = Play(new ImageSpriteTweenTarget().With("image", image).With("sprites", frames), fraction);
        Assert.Equal(expected, image.Sprite.Name);
        run.RestoreState();
        Assert.Equal("old", image.Sprite.Name);

        static ImageSpriteTweenTarget.SpriteData Frame(string name, float time)
        {
            // Held as object so that both With calls and the final cast work on one boxed value,
            // should SpriteData be a struct.
            object frame = new ImageSpriteTweenTarget.SpriteData();
            return (ImageSpriteTweenTarget.SpriteData)frame.With("sprite", new Sprite(name)).With("time", time);
        }
    }

    [Fact]
    public void A_colour_changes_in_the_chosen_channels()
    {
        using var game = new GameFixture();
        var image = Image(game);
        image.Colour = new Colour(0, 0, 0, 0.5f);
        // Red and green go halfway from 0 to 1, while blue and alpha keep their values.
        var run = Play(new ImageColorTweenTarget().With("image", image).With("channels", ColorChannels.R | ColorChannels.G), 0.5f);
        Assert.Equal(new Colour(0.5f, 0.5f, 0, 0.5f), image.Colour);
        run.RestoreState();

        run = Play(new ImageColorGradientTweenTarget().With("image", image)
            .With("gradient", new Gradient(Colour.Black, Colour.White)), 0.25f);
        Assert.Equal(new Colour(0.25f, 0.25f, 0.25f), image.Colour);
        run.RestoreState();
        // The gradient replaced the whole colour, so the comparison includes the alpha of 0.5 that
        // has to come back.
        Assert.Equal(new Colour(0, 0, 0, 0.5f), image.Colour);
    }

    [Fact]
    public void A_shared_material_is_never_touched_and_comes_back_with_the_last_restore()
    {
        using var game = new GameFixture();
        var (image, shared) = (Image(game), new Material());
        image.Material = shared;
        // Both runs write to one private copy of the material. The copy has to stay until the last
        // of them is restored, otherwise the first restore would wipe out the other's property.
        var glow = Play(new ImageMaterialFloatPropertyTweenTarget().With("image", image).With("propertyName", "_Glow")
            .With("targetValue", 4f), 0.5f);
        var shift = Play(new ImageMaterialVectorPropertyTweenTarget().With("image", image).With("propertyName", "_Shift")
            .With("targetValue", new Vector4(2)), 0.5f);
        // Half of 4 is 2, and half of 2 is 1 in the first three components. The fourth is expected
        // to stay 0.
        Assert.Equal((2, new Vector4(1, 1, 1, 0)), (image.Material.GetFloat("_Glow"), image.Material.GetVector("_Shift")));
        Assert.Equal(0, shared.GetFloat("_Glow"));

        glow.RestoreState();
        Assert.NotSame(shared, image.Material);
        shift.RestoreState();
        Assert.Same(shared, image.Material);
    }

    /// <summary>
    /// Starting from 0, the halves are 2.5 and 1.5. Round takes the even neighbour on a tie, so
    /// both become 2, while Floor and Ceil split 1.5 into 1 and 2.
    /// </summary>
    [Theory]
    [InlineData("Round", 5, 2)]
    [InlineData("Round", 3, 2)]
    [InlineData("Floor", 3, 1)]
    [InlineData("Ceil", 3, 2)]
    public void A_whole_property_is_rounded_as_authored(string method, int target, int half)
    {
        using var game = new GameFixture();
        var image = Image(game);
        image.Material = new Material();
        Play(new ImageMaterialIntPropertyTweenTarget().With("image", image).With("propertyName", "_Frame").With("targetValue", target)
            .With("method", Enum.Parse<ImageMaterialIntPropertyTweenTarget.Method>(method)), 0.5f);
        Assert.Equal(half, image.Material.GetInt("_Frame"));
    }

    [Fact]
    public void What_is_gone_or_missing_does_not_move()
    {
        using var game = new GameFixture();
        var group = Rect(game).Object.Add<CanvasGroup>();
        var fade = new CanvasGroupAlphaTweenTarget().With("canvasGroup", group);
        var run = Play(fade, 0.5f);
        // An interpolator may outlive its object. Both later calls must pass without an exception
        // and leave the alpha at the 0.5 already reached.
        group.Object.DestroyNow();
        run.Interpolate(1);
        run.RestoreState();
        Assert.Equal(0.5f, group.Alpha);
        Assert.Null(fade.GetInterpolator());
        // Without a property name there is nothing to drive, so no interpolator is created.
        Assert.Null(new ImageMaterialFloatPropertyTweenTarget().With("image", Image(game)).GetInterpolator());
    }

    /// <summary>
    /// Expects a usable target: a null interpolator would throw on the next line, so tests of
    /// missing objects call GetInterpolator themselves.
    /// </summary>
    private static IInterpolator Play(ITweenTarget target, float fraction)
    {
        var run = target.GetInterpolator()!;
        run.Interpolate(fraction);
        return run;
    }

    private static void AssertClose(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} instead of {expected}");

    private static Transform Thing(GameFixture game) => new SceneObject("thing", game.Scene).Transform;

    /// <summary>
    /// The parent measures 200 by 200 and the child keeps its default anchors, two numbers that the
    /// expected positions and anchors of the tests rely on.
    /// </summary>
    private static UiRect Rect(GameFixture game)
    {
        var parent = new SceneObject("panel", game.Scene, new UiRect { SizeDelta = new Vector2(200) });
        var rect = new UiRect();
        _ = new SceneObject("rect", parent, rect);
        return rect;
    }

    private static Image Image(GameFixture game) => Rect(game).Object.Add<Image>();
}
