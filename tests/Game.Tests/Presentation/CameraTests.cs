using Engine.Cameras;
using Engine.Objects;
using Engine.Sound.Mixing;
using Engine.Tests;
using R3;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Roster;
using Talvik.Time;

namespace Game.Tests.Presentation;

public class CameraTests
{
    [Fact]
    public void Shakes_add_up_to_a_full_one_and_die_away()
    {
        var config = new ConfigService(new DefaultConfig { CameraConfig = new CameraConfig { ShakeResetSpeed = 2, ShakeCurvePower = 2 } });
        using var game = new GameFixture(bind => bind.Single<CameraSteps>());
        using var camera = new CameraService(config, game.Scene.Container.Resolve<CameraSteps>());
        camera.Initialize();
        var felt = new List<float>();
        using var watch = camera.CameraShake.Subscribe(felt.Add);

        camera.ShakeCamera(0.5f);
        camera.ShakeCamera(0.9f);
        Assert.Equal([0, 0.25f, 1], felt);
        for (int i = 0; i < 40; i++)
        {
            game.Frames(1);
            camera.Tick();
        }
        Assert.Equal((33, 0), (felt.Count, felt[^1])); // at rest it is quiet
    }

    [Fact]
    public void Cameras_take_turns_and_go_on_following_the_same_one()
    {
        using var play = Play.Scene("room");
        var hero = new SceneObject("hero", play.Place).Transform;
        var (one, two, three) = (Camera("one"), Camera("two"), Camera("three"));
        var switcher = new SceneObject("switcher", play.Place) { Active = false };
        switcher.Add(new CameraSwitcher().With("allCameras", new CameraBase[] { one, two, three })
            .With("defaultSetup", new CameraSetup { Cameras = [one.CameraID!, two.CameraID!] }));
        switcher.Active = true;
        var cameras = switcher.Get<CameraSwitcher>()!;
        cameras.SetFollowTarget(hero);

        Assert.Equal([true, false, false], Shown());
        cameras.NextCamera();
        Assert.Equal([false, true, false], Shown());
        Assert.Same(hero, two.Camera!.Follow);
        Assert.Same(two, play.Service<CameraService>().ActiveCameraValue);
        cameras.SetActiveCameraByID(three.CameraID!);
        cameras.NextCamera(); // from one that is not in use here
        Assert.Equal([true, false, false], Shown());

        var heroes = play.Service<CharacterService>();
        heroes.ShowUpgradeScreen(heroes.AllCharacters[0]);
        Assert.False(play.Service<CameraService>().MainCamera!.Enabled);
        heroes.ShowUpgradeScreen(null!);
        Assert.True(play.Service<CameraService>().MainCamera!.Enabled);

        bool[] Shown() => [one.Object.Active, two.Object.Active, three.Object.Active];

        PlainCamera Camera(string name)
        {
            var place = new SceneObject(name, play.Place);
            return (PlainCamera)place.Add(new PlainCamera().With("camera", place.Add<VirtualCamera>()).With("cameraID", new CameraID()));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_camera_flies_to_the_next_one_but_not_from_a_stage_that_stands_apart(bool apart)
    {
        using var game = new GameFixture(bind => bind.Single<CameraSteps>());
        var shown = new SceneObject("shown", game.Scene);
        shown.Add<MainCamera>();
        new SceneObject("room", game.Scene).Add<VirtualCamera>();
        var stage = new SceneObject("stage", game.Scene) { Transform = { Position = new(0, -120, 0) } };
        stage.Add(new VirtualCamera { Priority = 1, Blend = 0, StandsApart = apart });
        game.Frames(2);
        Assert.True(shown.Transform.Position.Y < -100);
        stage.Active = false;
        game.Frames(2);
        Assert.Equal(apart, shown.Transform.Position.Y > 0);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void All_that_has_to_be_seen_lies_between_the_covers_also_in_a_great_moment(float moment)
    {
        using var game = new GameFixture(bind => bind.Single<CameraSteps>());
        new SceneObject("eye", game.Scene).Add<MainCamera>();
        var rig = new VirtualCamera { WidestView = 60, CoveredBelow = 0.24f, CoveredAbove = 0.15f, MostShift = 0.3f, MomentShare = moment };
        Vector3[] places = [new(-3, 0, -2.5f), new(4.5f, 0, -2), new(0, 0, 4), new(5, 3, 3.5f)];
        foreach (var place in places)
        {
            var target = new SceneObject("target", game.Scene) { Transform = { Position = place } };
            rig.Targets.Add(new CameraTarget { Place = rig.Moment = target.Transform, Weight = 0, Radius = 0 });
        }
        new SceneObject("rig", game.Scene).Add(rig);
        game.Frames(120);
        var view = game.Scene.Container.Resolve<CameraSteps>().Main!.View;
        foreach (var place in places)
        {
            var seen = view.ToScreen(place);
            Assert.InRange(seen.X / view.Viewport.Width, -0.001f, 1.001f);
            Assert.InRange(seen.Y / view.Viewport.Height, 0.239f, 0.851f);
        }
    }

    [Fact]
    public void Where_not_everything_fits_the_floor_is_cut_off_and_no_head()
    {
        using var game = new GameFixture(bind => bind.Single<CameraSteps>());
        var eye = new SceneObject("eye", game.Scene).Add<MainCamera>();
        var (head, floor) = (new Vector3(2, 3.5f, 3), new Vector3(0, 0, -6));
        var rig = new VirtualCamera { CoveredBelow = 0.24f, CoveredAbove = 0.15f, MostShift = 0.3f };
        foreach (var place in (Vector3[])[head, floor])
        {
            var target = new SceneObject("target", game.Scene) { Transform = { Position = place } };
            rig.Targets.Add(new CameraTarget { Place = target.Transform, Weight = 0, Radius = 0 });
        }
        new SceneObject("rig", game.Scene).Add(rig);
        game.Frames(120);
        Assert.InRange(eye.View.ToScreen(head).Y / eye.View.Viewport.Height, 0.7f, 0.851f);
        Assert.True(eye.View.ToScreen(floor).Y / eye.View.Viewport.Height < 0.24f);
    }

    [Fact]
    public void The_camera_hurries_to_what_is_out_of_the_picture_and_takes_its_time_to_come_back()
    {
        using var game = new GameFixture(bind => bind.Single<CameraSteps>());
        var eye = new SceneObject("eye", game.Scene).Add<MainCamera>();
        var target = new SceneObject("target", game.Scene).Transform;
        var rig = new VirtualCamera { WidestView = 60, Damping = 1, MostShift = 0, Targets = [new CameraTarget { Place = target, Weight = 0 }] };
        new SceneObject("rig", game.Scene).Add(rig);
        game.Frames(2);
        float near = eye.View.FieldOfView;
        target.Position = new Vector3(10, 0, 0);
        float soon = After(20), far = After(300);
        target.Position = Vector3.Zero;
        Assert.InRange((soon - near) / (far - near), 0.85f, 1);
        Assert.InRange((far - After(20)) / (far - near), 0.4f, 0.7f);

        float After(int frames)
        {
            game.Frames(frames);
            return eye.View.FieldOfView;
        }
    }

    [Fact]
    public void Nobody_who_fights_leaves_the_picture_or_stands_under_the_interface()
    {
        using var play = Play.Scene("room");
        var fight = play.Service<CombatService>();
        var party = play.Party();
        play.Until(() => fight.ActiveEnemies.Length > 0, seconds: 15);
        for (int second = 0; second < 20 && fight.ActiveEnemies.Length > 0; second++)
        {
            play.For(1);
            var view = play.Service<CameraService>().MainCamera!.View;
            foreach (var fighter in fight.AliveEnemies.Concat(party.Members.Select(hero => hero.Stats)))
            {
                var place = view.ToScreen(fighter.Transform.Position);
                Assert.True(place is { X: > 30 and < 1250, Y: > 90 and < 640 },
                    $"{fighter.Name} stands at {place.X:0}, {place.Y:0} after {second} seconds");
            }
        }
    }

    [Fact]
    public void A_picture_that_moves_and_shakes_stands_still_while_the_game_is_paused()
    {
        using var play = Play.Scene("room");
        var hero = play.Party().Members[0];
        play.For(2); // the party walks in, and the camera with it
        play.Service<CameraService>().ShakeCamera(1);
        play.Frame();
        play.Service<PauseService>().ShowPauseScreen();
        play.Frame();
        var before = Place();
        play.For(1);
        Assert.Equal(before, Place());
        play.Service<PauseService>().HidePauseScreen();
        play.Frame();
        Assert.NotEqual(before, Place());

        Vector3 Place() => play.Service<CameraService>().MainCamera!.View.ToScreen(hero.Transform.Position);
    }

    [Fact]
    public void Things_are_heard_from_where_the_player_looks()
    {
        using var play = Play.Scene("room");
        play.For(4);
        var view = play.Service<CameraSteps>().Main!.View;
        var ears = play.Service<Mixer>().Listener.Position;
        Assert.InRange(Vector3.Dot(Vector3.Normalize(ears - view.Eye), view.Forward), 0.999f, 1.001f);
        Assert.InRange(Vector3.Distance(ears, play.Party().Members[0].Transform.Position), 0, 10);
    }

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(-1e-6f, 1, 0)]
    [InlineData(45, 0.5f, 0.5f)]
    [InlineData(135, -0.5f, 0.5f)]
    [InlineData(180, -1, 0)]
    [InlineData(-90, 0, -1)]
    [InlineData(315, 0.5f, -0.5f)]
    public void The_view_may_run_ahead_in_a_square_on_its_tip(float angle, float x, float y) =>
        Assert.True(Vector2.Distance(new(x, y), CameraVirtualEncounter.RhombusShape(angle)) < 1e-5f);

    private sealed class PlainCamera : CameraVirtualBase;
}
