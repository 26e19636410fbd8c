/*
 * Checks that a button takes another click only after a new picture was shown and some time has
 * passed since. The test feeds the input sink itself and calls PictureShown by hand, so each
 * condition can be left out in turn.
 */
using Engine.Desktop.Input;
using Engine.Input;
using Engine.Tests.Ui;
using Engine.Ui;
using R3;

namespace Window.Tests;

[Collection(nameof(OwnWindow))]
public class QuickClickTests
{
    private static readonly TimeSpan Slowly = TimeSpan.FromSeconds(0.35);

    [Fact]
    public void A_click_counts_again_only_when_the_player_has_had_time_to_see_what_the_last_one_did()
    {
        using var screen = new ScreenFixture("""
            "/buy": { "UiRect": "left 0 60, bottom 0 60", "Image": { }, "Button": { } }
            """);
        var hand = new GameInputSink(GameInput.Current.Feed);
        int bought = 0;
        screen.Get<Button>("buy").Clicked.Subscribe(_ => bought++);
        // Both coordinates become 30, the middle of the 60 x 60 button.
        hand.PointerMoved(new Vector2(30));

        Click();
        Thread.Sleep(Slowly);
        Click(); // of impatience: the picture still stands
        Assert.Equal(1, bought);
        hand.PictureShown();
        Thread.Sleep(Slowly);
        Click();
        hand.PictureShown();
        // A picture was shown, but no time has passed, so the count stays at 2.
        Click(); // the second half of a double click
        Assert.Equal(2, bought);

        void Click()
        {
            hand.ButtonChanged(0, isDown: true);
            hand.ButtonChanged(0, isDown: false);
            screen.Frames(1);
        }
    }
}
