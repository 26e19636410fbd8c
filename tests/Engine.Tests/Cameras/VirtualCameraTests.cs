/*
 * Checks what the main camera shows when VirtualCameras steer it. Each test sets up rigs and
 * targets in a scene of its own, lets frames run, and then reads the view of the one MainCamera.
 * Most checks use SharesOf, which gives a place in the picture as shares from 0 to 1, so they do
 * not depend on the size of the viewport. Targets are added before Follow, which puts the rig into
 * the scene and gives it 120 frames to settle.
 */
using Engine.Cameras;
using Engine.Objects;
using Engine.Rendering;

namespace Engine.Tests.Cameras;

public sealed class VirtualCameraTests : IDisposable
{
    /// <summary>
    /// xUnit makes and disposes an instance for each case, each line of InlineData included, so no
    /// objects are left over from another case.
    /// </summary>
    private readonly GameFixture _game = new(static bind => bind.Single<CameraSteps>());
    private readonly MainCamera _eye;

    public VirtualCameraTests() => _eye = new SceneObject("eye", _game.Scene).Add<MainCamera>();

    private CameraView View => _eye.View;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_camera_flies_to_the_next_one_but_not_from_a_stage_that_stands_apart(bool apart)
    {
        new SceneObject("room", _game.Scene).Add<VirtualCamera>();
        var stage = new SceneObject("stage", _game.Scene) { Transform = { Position = new(0, -120, 0) } };
        // The higher priority wins over the room, and a Blend of 0 lets the view be down there
        // within two frames.
        stage.Add(new VirtualCamera { Priority = 1, Blend = 0, StandsApart = apart });
        _game.Frames(2);
        Assert.True(View.Eye.Y < -100);
        stage.Active = false;
        _game.Frames(2);
        // With the stage gone, the room's camera takes over. From a stage that stands apart the
        // view jumps and is above 0 at once; otherwise it is still on its way up after two frames.
        Assert.Equal(apart, View.Eye.Y > 0);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(0.5f, true)]
    public void All_that_has_to_be_seen_lies_between_the_covers_also_in_a_great_moment(float moment, bool isMomentAlone)
    {
        var rig = new VirtualCamera
        {
            WidestView = 60,
            CoveredBelow = 0.24f,
            CoveredAbove = 0.15f,
            Hem = 0.05f,
            MostShift = 0.3f,
            MomentShare = moment,
        };
        Vector3[] places = [new(-3, 0, -2.5f), new(4.5f, 0, -2), new(0, 0, 4), new(5, 3, 3.5f)];
        // Every place becomes a target, and Moment ends up as the last of them, (5, 3, 3.5).
        foreach (var place in places) rig.Moment = AddTarget(rig, place);
        // The right side is evaluated first, so MomentTargets gets the filled list before Targets
        // is emptied.
        if (isMomentAlone) (rig.IsMomentAlone, rig.MomentTargets, rig.Targets) = (true, rig.Targets, []);
        Follow(rig);
        foreach (var place in places)
        {
            var seen = SharesOf(place);
            // The bounds are the hem of 0.05 at both sides, and below them the covers: 0.24 from
            // the bottom and 1 - 0.15 = 0.85 at the top, each with 0.001 for rounding.
            Assert.InRange(seen.X, 0.049f, 0.951f);
            Assert.InRange(seen.Y, 0.239f, 0.851f);
        }
    }

    [Fact]
    public void Where_not_everything_fits_the_floor_is_cut_off_and_no_head()
    {
        var rig = new VirtualCamera { CoveredBelow = 0.24f, CoveredAbove = 0.15f, MostShift = 0.3f };
        var (head, floor) = (new Vector3(2, 3.5f, 3), new Vector3(0, 0, -6));
        AddTarget(rig, head);
        AddTarget(rig, floor);
        Follow(rig);
        // The head stays under the upper cover, which begins at 0.85, but close to it; the floor
        // slips behind the lower one, which ends at 0.24.
        Assert.InRange(SharesOf(head).Y, 0.7f, 0.851f);
        Assert.True(SharesOf(floor).Y < 0.24f);
    }

    [Fact]
    public void The_camera_hurries_to_what_is_out_of_the_picture_and_takes_its_time_to_come_back()
    {
        var rig = new VirtualCamera { WidestView = 60, Damping = 1, MostShift = 0 };
        var target = AddTarget(rig, Vector3.Zero);
        Follow(rig);
        float near = View.FieldOfView;
        target.Position = new Vector3(10, 0, 0);
        // Out of the picture, the target pulls the view at least 85 percent of the way within 20
        // frames. The 300 frames after that give the resting value to measure by.
        float soon = After(20), far = After(300);
        target.Position = Vector3.Zero;
        Assert.InRange((soon - near) / (far - near), 0.85f, 1);
        // After runs here, once the target is back in the middle: the same 20 frames now cover
        // only 40 to 70 percent of the way.
        Assert.InRange((far - After(20)) / (far - near), 0.4f, 0.7f);

        // Moves the game on before it reads, so the order of the calls matters.
        float After(int frames)
        {
            _game.Frames(frames);
            return View.FieldOfView;
        }
    }

    [Fact]
    public void A_steady_picture_stands_still_until_somebody_leaves_it()
    {
        var rig = new VirtualCamera { WidestView = 60, MostShift = 0.3f, IsSteady = true };
        AddTarget(rig, new Vector3(-5, 0, 0));
        var walker = AddTarget(rig, new Vector3(5, 0, 0));
        Follow(rig);
        var (eye, view) = (View.Eye, View.FieldOfView);
        walker.Position = new Vector3(4.6f, 0, 1);
        _game.Frames(120);
        // Compared without tolerance: a step from 5 to 4.6, still within the picture, must not
        // move the camera at all.
        Assert.Equal((eye, view), (View.Eye, View.FieldOfView));

        walker.Position = new Vector3(7, 0, 0);
        _game.Frames(120);
        // At 7 the walker has left the old picture, and the camera has to bring him back into its
        // right half.
        Assert.InRange(SharesOf(walker.Position).X, 0.5f, 1);
    }

    /// <summary>
    /// Returns the transform, so that a test can move the target later. With no weight and no
    /// radius it is a bare point that still has to be kept in the picture.
    /// </summary>
    private Transform AddTarget(VirtualCamera rig, Vector3 place)
    {
        var target = new SceneObject("target", _game.Scene).Transform;
        target.Position = place;
        rig.Targets.Add(new CameraTarget { Place = target, Weight = 0, Radius = 0 });
        return target;
    }

    private void Follow(VirtualCamera rig)
    {
        new SceneObject("rig", _game.Scene).Add(rig);
        _game.Frames(120);
    }

    /// <summary>Where a point lies in the picture, from its lower left.</summary>
    private Vector2 SharesOf(Vector3 point)
    {
        var seen = View.ToScreen(point);
        return new Vector2(seen.X / View.Viewport.Width, seen.Y / View.Viewport.Height);
    }
}
