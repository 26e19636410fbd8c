/*
 * Checks fading, the visibility of HUD groups and the blocking of input. The first two tests use a
 * service made here, new for each test case, and a small fixture; the last needs the hub scene,
 * where the service, the player's controls and real clicks meet.
 */
using Engine.Objects;
using Engine.Tests;
using Engine.Ui;
using R3;
using Talvik.Common.Tween;
using Talvik.Player;
using Talvik.UI;

namespace Game.Tests.UI;

public class UIServiceTests
{
    private const float Step = 0.05f;

    /// <summary>
    /// A full fade takes one second of unscaled time, which is 20 frames of Step.
    /// </summary>
    private readonly UIService _service =
        new(new TweenParameters(TweenCurve.Linear, EaseEnd.In, duration: 1, delay: 0, useScaledTime: false));

    [Fact]
    public void A_fade_goes_on_from_how_black_it_is_and_ends_the_one_before()
    {
        using var game = new GameFixture();
        float black = -1;
        _service.ObserveFadeToBlackProgress().Subscribe(progress => black = progress);
        var first = _service.FadeToBlack(on: true, instant: false);
        game.Frames(5, Step);
        // Five frames of 0.05 make a quarter of the fade.
        Assert.Equal(0.25f, black, 0.01f);

        var second = _service.FadeToBlack(on: true, instant: false);
        game.Frames(1, Step);
        Assert.True(first.IsCanceled);
        // Going on from 0.25, the fade needs 0.75 seconds, or about 15 frames. After 1 + 13 it is
        // still running, and after two more it is done. Starting again from 0 would take 20.
        game.Frames(13, Step);
        Assert.False(second.IsCompleted);
        game.Frames(2, Step);
        Assert.True(second.IsCompletedSuccessfully);
        Assert.Equal(1, black);
        // It is black already, so there is nothing to wait for.
        Assert.True(_service.FadeToBlack(on: true, instant: false).IsCompletedSuccessfully);

        // The slow fade is cut short by the instant one. The frames after it show that the slow
        // one no longer changes the value.
        _service.FadeToBlack(on: false, instant: false);
        Assert.True(_service.FadeToBlack(on: false, instant: true).IsCompletedSuccessfully);
        game.Frames(3, Step);
        Assert.Equal(0, black);
    }

    /// <summary>
    /// A group is seen only if visible holds all of its flags: Player is within All, but All is not
    /// within Extras. None asks for nothing, so it is seen even when nothing is visible.
    /// </summary>
    [Theory]
    [InlineData(HudElement.Player, HudElement.All, true)]
    [InlineData(HudElement.Player, HudElement.Extras, false)]
    [InlineData(HudElement.All, HudElement.Extras, false)]
    [InlineData(HudElement.None, HudElement.None, true)]
    public void A_group_can_be_seen_and_clicked_while_all_its_parts_may_be_seen(HudElement group, HudElement visible, bool isSeen)
    {
        using var game = new GameFixture(bind => bind.Value(_service));
        // Set before the group exists, so the group has to take up the current visibility when it
        // enters the scene.
        _service.SetHudVisibility(visible);
        var canvas = new SceneObject("group") { Active = true };
        canvas.Add<CanvasGroup>();
        canvas.Add<Hud>().With("hudElement", group);
        canvas.MoveToScene(game.Scene);
        Assert.Equal(isSeen ? 1 : 0, canvas.Get<CanvasGroup>()!.Alpha);
        Assert.Equal(isSeen, canvas.Get<CanvasGroup>()!.BlocksPointer);
    }

    [Fact]
    public void The_player_may_act_again_when_nobody_blocks_any_more()
    {
        using var play = Play.Scene("hub");
        var service = play.Service<UIService>();
        bool mayAct = false;
        using var watch = play.Service<IPlayerService>().ObservePlayerControlsEnabled.Subscribe(enabled => mayAct = enabled);
        var (lesson, story) = (new object(), new object());
        // Blocks count by who blocks, not by how often: the lesson blocks twice, and one release
        // is enough. The story still holds the controls until it lets go as well.
        service.BlockInput(lesson, true);
        service.BlockInput(lesson, true);
        service.BlockInput(story, true);
        service.BlockInput(lesson, false);
        Assert.False(mayAct);
        // The controls change at once, but the frame gives the interface time to follow before the
        // click is tried.
        play.Frame();
        Assert.Throws<InvalidOperationException>(() => play.Ui.Click("screen/settings"));

        service.BlockInput(story, false);
        Assert.True(mayAct);
        play.Frame();
        play.Ui.Click("screen/settings");
    }
}
