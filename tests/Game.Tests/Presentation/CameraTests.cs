/*
 * Covers the camera from single calculations up to whole scenes. The shake and the switching of
 * cameras are tested on services and components put together by hand, while framing, tilt, pause
 * and sound run in the room scene. There the test moves time forward itself through Play and then
 * reads the view of the main camera, mostly by projecting positions to the screen or comparing
 * directions.
 */
using Engine.Cameras;
using Engine.Objects;
using Engine.Sound.Mixing;
using Engine.Tests;
using R3;
using Talvik.Config;
using Talvik.Encounters;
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

        // Strengths are added, capped at 1 and then raised to ShakeCurvePower: 0.5 squared is felt
        // as 0.25, and 0.5 + 0.9 is capped to 1. The leading 0 in the list is the value at the
        // time of subscribing.
        camera.ShakeCamera(0.5f);
        camera.ShakeCamera(0.9f);
        Assert.Equal([0, 0.25f, 1], felt);
        // At a reset speed of 2 and 60 frames a second a full shake loses 1/30 each frame and is
        // gone after 30. With the three values from before that makes 33; the last ten frames must
        // publish nothing.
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
        // Kept inactive until its fields are filled, so that the switcher does not wake up without
        // cameras or setup.
        var switcher = new SceneObject("switcher", play.Place) { Active = false };
        switcher.Add(new CameraSwitcher().With("allCameras", new CameraBase[] { one, two, three })
            .With("defaultSetup", new CameraSetup { Cameras = [one.CameraID!, two.CameraID!] }));
        switcher.Active = true;
        var cameras = switcher.Get<CameraSwitcher>()!;
        cameras.SetFollowTarget(hero);

        Assert.Equal([true, false, false], Shown());
        cameras.NextCamera();
        Assert.Equal([false, true, false], Shown());
        // The target was set while the first camera was showing, so the switcher has to hand it on
        // to the one it turns to.
        Assert.Same(hero, two.Camera!.Follow);
        Assert.Same(two, play.Service<CameraService>().ActiveCameraValue);
        cameras.SetActiveCameraByID(three.CameraID!);
        // The third camera is known to the switcher but is not part of the default setup, so there
        // is no next one to count from and the turn begins again at the first.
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
            // Positions are sampled once a second, for 20 seconds or until no enemy is active.
            // Enemies are narrowed to the living, whereas party members are taken as they come, so
            // a hero who has fallen must stay in the picture too.
            foreach (var fighter in fight.AliveEnemies.Concat(party.Members.Select(hero => hero.Stats)))
            {
                var place = view.ToScreen(fighter.Transform.Position);
                Assert.True(place is { X: > 30 and < 1250, Y: > 90 and < 640 },
                    $"{fighter.Name} stands at {place.X:0}, {place.Y:0} after {second} seconds");
            }
        }
    }

    [Fact]
    public void The_camera_rises_for_a_fight_and_sinks_after_it()
    {
        using var play = Play.Scene("room");
        var (view, encounter) = (play.Service<CameraService>().MainCamera!.View, play.Service<EncounterService>());
        play.Frame();
        float before = view.Forward.Y;
        play.Until(() => encounter.InEvent, seconds: 15);
        play.For(3);
        // A smaller Y means that the camera looks more steeply down, which is how its rise is
        // measured. The three seconds before give it time to get there.
        Assert.True(view.Forward.Y < before - 0.1f);
        encounter.ClearEvent();
        play.For(3);
        Assert.Equal(before, view.Forward.Y, tolerance: 0.01f);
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
        // Taken one frame after the pause began, so that whatever that frame still moves is not
        // counted. The hero is projected through the view, so a change of either the camera or the
        // hero would show.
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
        // A product of nearly 1 between the two unit vectors puts the listener on the line of
        // sight, ahead of the eye. The next check keeps it near the party, not just anywhere along
        // that line.
        Assert.InRange(Vector3.Dot(Vector3.Normalize(ears - view.Eye), view.Forward), 0.999f, 1.001f);
        Assert.InRange(Vector3.Distance(ears, play.Party().Members[0].Transform.Position), 0, 10);
    }

    /// <summary>
    /// The absolute values of x and y add up to 1 all around, so 45 degrees gives 0.5 and 0.5, not
    /// the 0.707 of a circle. Negative angles count too, and one just below zero must not jump to
    /// another corner.
    /// </summary>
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
