/*
 * Plays small scenes for a given time and checks what authored sequences build on: the follow
 * camera, its stick, emotes, node graphs, damage texts and routines. The tests open the scene
 * "tests/staging" through Play, except the one for damage texts, which needs a Skirmish. They
 * change something through a component or service, let time pass with For or Frame, and then read
 * transforms, UI or service state. Each test makes and disposes its own world, so they share no
 * state and may run in any order.
 */
using Engine.Cameras;
using Engine.Content;
using Engine.Input;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Services;
using Talvik.Common.Tween;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Presentation.Graphs;
using Talvik.Screens.CombatHud;
using Talvik.UI;

namespace Game.Tests.Presentation;

/// <summary>What authored sequences can use: the follow camera and its stick, emotes, and graphs.</summary>
public class StagingTests
{
    [Theory]
    [InlineData(90, 90)]
    [InlineData(170, 0)] // a target that turns round is not followed
    public void The_follow_camera_swings_in_behind_its_target(float heading, float expected)
    {
        using var play = Play.Scene("tests/staging");
        var (walker, camera) = (play.Find("walker").Transform, play.Find("camera").Transform);
        (walker.Position, walker.EulerAngles) = (new Vector3(5, 0, 5), new Vector3(0, heading, 0));
        play.For(3);
        // A pitch of 30 and the expected yaw give the wanted view direction: a heading of 90 is
        // taken over, while at 170 the yaw stays 0.
        var wanted = Vector3.Transform(Vector3.UnitZ, Angles.ToRotation(new Vector3(30, expected, 0)));
        Assert.InRange(Vector3.Distance(wanted, camera.Forward), 0, 0.01f);
        // Ten units along its view from the camera must lie the point one unit above the walker at
        // (5, 0, 5). This checks distance and aim at once.
        Assert.InRange(Vector3.Distance(new Vector3(5, 1, 5), camera.Position + camera.Forward * 10), 0, 0.01f);
    }

    [Fact]
    public void A_mode_is_blended_to_and_one_without_settings_is_refused()
    {
        using var play = Play.Scene("tests/staging");
        var rig = play.Place.Find<CameraRig>()!;
        rig.SetModeSize(CameraMode.Combat, 5);
        rig.SetMode(CameraMode.Combat);
        rig.SetMode(CameraMode.Aim);
        play.For(3);
        // Combat has size 5 and the view is twice as high, so 10 proves that the refused Aim left
        // Combat in force.
        Assert.Equal(10, rig.Object.Get<MainCamera>()!.View.OrthographicHeight!.Value, tolerance: 0.01f);
        // RemoveAll returns how many it took out, so the problem must have been reported exactly
        // once.
        Assert.Equal(1, play.Problems.RemoveAll(static problem => problem == "Missing camera settings for Aim"));
    }

    [Fact]
    public void The_stick_turns_the_camera_while_it_is_held()
    {
        using var play = Play.Scene("tests/staging");
        play.Place.Find<CameraRig>()!.EnableCameraStick(true);
        play.Frame();
        play.Ui.Press("stick");
        // The pointer goes 150 to the right and not up or down, so the axes must read (1, 0).
        play.Ui.MoveTo(GameInput.Current.PointerPosition + new Vector2(150, 0));
        play.For(0.5f);
        Assert.Equal((1, 0), (CustomInput.GetAxis("Horizontal2"), CustomInput.GetAxis("Vertical2")));
        play.Ui.Release();
        play.For(1);
        // Read a second after the release, so the camera also has to keep the angle it was turned
        // to.
        Assert.InRange(play.Find("camera").Transform.EulerAngles.Y, 42, 50);
        Assert.Null(play.Ui.TryFind("stick/knob"));
    }

    [Fact]
    public void An_emote_floats_up_and_goes_while_its_character_hops()
    {
        using var play = Play.Scene("tests/staging");
        var (emotes, body) = (play.Place.Find<EntityEmote>()!, play.Find("walker/body").Transform);
        // The second value fits the length of the hop: after 0.15 seconds, half of 0.3, the body
        // is near its highest point. An unknown name below gives 0.
        Assert.Equal((true, 0.3f), emotes.TriggerEmote("heart"));
        play.For(0.15f);
        var picture = (UiRect)play.Ui.Find("canvas/picture").Transform;
        // Kept as a number, because the picture goes on moving and is compared with it later.
        float low = picture.ScreenPosition.Y;
        Assert.InRange(body.LocalPosition.Y, 0.2f, 0.26f);
        play.For(1);
        Assert.True(picture.ScreenPosition.Y > low + 10);
        Assert.Equal((true, 0), emotes.TriggerEmote("unheard-of"));
        play.For(1);
        Assert.Equal((0, null), (body.LocalPosition.Y, play.Ui.TryFind("canvas/picture")));
    }

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 0)]
    public void A_graph_goes_from_node_to_node_unless_its_fade_is_replaced(bool replaced, float walked)
    {
        using var play = Play.Scene("tests/staging");
        var (graph, ui) = (play.Place.Find<GraphRunner>()!, play.Service<UIService>());
        (HudElement Hud, float Black) seen = default;
        // CombineLatest yields its first pair only when both sources have given a value. After
        // that, seen holds the newest pair.
        using var watch = ui.ObserveHudVisible().CombineLatest(ui.ObserveFadeToBlackProgress(), static (hud, black) => (hud, black))
            .Subscribe(now => seen = now);
        graph.Play();
        // This takes the place of the fade that the graph has just begun, so the graph must not go
        // on to its next nodes.
        if (replaced) _ = ui.FadeToBlack(on: false, instant: true);
        play.For(1);
        Assert.Equal((HudElement.None, replaced ? 0 : 1), seen);
        play.For(1);
        // The screen is clear again in both cases, but only the undisturbed graph has walked its
        // walker 3 units and changed the camera.
        Assert.Equal((0, walked), (seen.Black, play.Find("walker").Transform.Position.X));
        Assert.Equal(replaced ? "cameras/fight" : "cameras/test-close", new GetCurrentCamera().CameraID(graph)!.AssetName);
    }

    [Fact]
    public void A_damage_text_can_fly_by_a_clip_instead_of_its_collections()
    {
        using var fight = new Skirmish();
        var flight = new Rise();
        var text = fight.Get<ContentLibrary>().Get<Template>("widgets/fight/damage-text").Root.Copy().Get<DamageTextUI>()!
            .With("useTweener", false).With("flyUpAnimationClip", fight.Add<Tweener>().Moving(Players.Seconds(0.5f), flight));
        text.Init(default);
        bool done = false;
        text.ShowText(new HealthChangedEvent { Source = new HealthChangedSource(null, -5), Target = fight.Bystander(), Blocked = true },
            () => done = true);
        // The clip lasts 0.5 seconds. At 0.55 it has reached its full height but the callback is
        // still to come; by 0.7 it must have been called.
        fight.For(0.55f);
        Assert.Equal((1, false), (flight.Height, done));
        fight.For(0.15f);
        Assert.True(done);
    }

    [Fact]
    public void A_routine_of_a_service_outlives_the_scene()
    {
        using var play = Play.Scene("tests/staging");
        int steps = 0;
        play.Service<RoutineRunner>().StartRoutine(Count());
        // The scene goes before any time has passed, so the five steps can only be made after it
        // is unloaded.
        play.Loop.Scenes.UnloadNow(play.Place);
        play.For(0.2f);
        Assert.Equal(5, steps);

        System.Collections.IEnumerator Count()
        {
            // Each count follows a yield, so the routine must be resumed five times to reach 5.
            for (; steps < 5; steps++) yield return null;
        }
    }
}
