/*
 * Checks the fades and the counting tween of UIUtils by starting one, passing frames by hand and
 * comparing the value, the task and the panel's active state. The fade tests get their CanvasGroup
 * from the helper at the bottom, while the counter works on plain local variables through a getter
 * and a setter. Several cases must finish within the call itself, so they look at the task before
 * any frame has passed.
 */
using Engine.Loop;
using Engine.Objects;
using Engine.Tests;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.UI;

namespace Game.Tests.Common;

public class UiTweenTests
{
    /// <summary>
    /// The duration of 1 second is for the whole way between 0 and 1. Fading in from 0.5 has half
    /// of it left and takes 0.5 seconds; fading out from 0.25 takes 0.25 seconds.
    /// </summary>
    [Theory]
    [InlineData(true, 0.5f, 0.5f)]
    [InlineData(false, 0.25f, 0.25f)]
    public void A_fade_goes_on_from_where_the_panel_is(bool fadeIn, float alpha, float seconds)
    {
        using var game = new GameFixture();
        var panel = Panel(game);
        panel.Alpha = alpha;
        var fade = UIUtils.Fade(panel, fadeIn, 1, disableOnCompleteOut: true);
        Assert.Equal(alpha, panel.Alpha);
        // Steps of 1/64 add up without rounding: 32 of them are exactly 0.5 seconds. The fade is
        // still open at that very moment and ends with the next frame.
        game.Frames((int)(seconds * 64), 1 / 64f);
        Assert.False(fade.IsCompleted);
        game.Frames(1, 1 / 64f);
        Assert.Equal((true, fadeIn ? 1 : 0, fadeIn), (fade.IsCompletedSuccessfully, panel.Alpha, panel.Object.Active));
    }

    [Fact]
    public void A_fade_without_time_is_done_at_once()
    {
        using var game = new GameFixture();
        var panel = Panel(game);
        Assert.True(UIUtils.Fade(panel, false, 0).IsCompletedSuccessfully);
        Assert.Equal(0, panel.Alpha);
    }

    [Fact]
    public void A_hidden_panel_is_not_faded_out_and_a_destroyed_one_is_left_alone()
    {
        using var game = new GameFixture();
        var panel = Panel(game);
        panel.Object.Active = false;
        Assert.True(UIUtils.Fade(panel, false, 1).IsCompletedSuccessfully);
        Assert.Equal((0, false), (panel.Alpha, panel.Object.Active));

        var later = UIUtils.Fade(panel, true, 1, delayTime: 0.2f);
        // The panel goes during the delay, before the fade has written anything. The task must
        // still complete, and the alpha stays at 0.
        panel.Object.DestroyNow();
        game.Frames(5, 0.1f);
        Assert.True(later.IsCompletedSuccessfully);
        Assert.Equal(0, panel.Alpha);
    }

    [Fact]
    public void A_notice_shows_stays_and_goes_while_the_game_is_paused()
    {
        using var game = new GameFixture();
        var panel = Panel(game);
        panel.Object.Active = false;
        panel.Alpha = 0;
        // Game time stands still from here, yet the notice runs its 0.5 + 1 + 0.5 seconds. One
        // second in, it is fully shown; after 2.5 seconds it is gone and its object is inactive.
        GameTime.Scale = 0;
        var notice = UIUtils.FadeInOut(panel, 0.5f, 1, 0.5f, disableOnCompleteOut: true);
        game.Frames(10, 0.1f);
        Assert.Equal((1, true), (panel.Alpha, panel.Object.Active));
        game.Frames(15, 0.1f);
        Assert.Equal((true, 0, false), (notice.IsCompletedSuccessfully, panel.Alpha, panel.Object.Active));
    }

    [Fact]
    public void A_counter_follows_its_target_by_speed_and_is_exact_in_the_end()
    {
        using var game = new GameFixture();
        float shown = 10, wanted = 20;
        var count = UIUtils.Tween(() => shown, value => shown = value, () => wanted, speedBased: true, 10);
        Assert.Equal(10, shown); // no frame has passed yet
        game.Frames(4, 0.125f);
        Assert.Equal(15, shown);
        wanted = 30;
        // Speed 10 over the first distance of 10 gives a run of 1 second, and a new target does
        // not change that. At 0.625 seconds the value is 10 + (30 - 10) * 0.625 = 22.5.
        game.Frames(1, 0.125f);
        Assert.Equal(22.5f, shown);
        game.Frames(5, 0.125f);
        Assert.Equal((true, 30), (count.IsCompletedSuccessfully, shown));

        // Halfway this curve is at 2, which would give 30 + 10 * 2 = 50. The value must stop at
        // its target of 40 instead.
        var overshooting = Curve.Through([Vector2.Zero, new Vector2(0.5f, 2), Vector2.One]);
        UIUtils.Tween(() => shown, value => shown = value, 40, speedBased: false, 1, overshooting).Detach();
        game.Frames(4, 0.125f);
        Assert.Equal(40, shown);
        // A speed of 0 jumps to the target within the call instead of waiting for ever.
        Assert.True(UIUtils.Tween(() => shown, value => shown = value, 7, speedBased: true, 0).IsCompletedSuccessfully);
        Assert.Equal(7, shown);
    }

    private static CanvasGroup Panel(GameFixture game) => new SceneObject("panel", game.Scene, new UiRect()).Add<CanvasGroup>();
}
