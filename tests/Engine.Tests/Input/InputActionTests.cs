/*
 * Feeds raw presses, pointer moves and scrolling into the current input and checks what
 * InputAction tells its subscribers. Watched writes the three signals of an action into a list, so
 * the tests compare their order and number. Input from the feed reaches an action when a frame is
 * stepped, while pushes from the screen and switching an action off act without one.
 */
using Engine.Input;
using R3;

namespace Engine.Tests.Input;

public class InputActionTests
{
    [Fact]
    public void A_key_and_its_button_on_the_screen_are_the_same_press()
    {
        using var game = new GameFixture();
        var input = GameInput.Current;
        var calls = new List<string>();
        var action = Watched(new InputAction("Ability 1", "<Keyboard>/q"), calls);
        action.Enabled = true;

        // The path is written with a capital here and a small letter in the action; both mean the
        // same key.
        input.Feed.Press("<Keyboard>/Q");
        // The second frame with the key held must add no further signal.
        game.Frames(2);
        // The button on the screen takes hold before the key lets go, so the action stays pressed
        // throughout and no cancel is told.
        input.Push("<Keyboard>/q", this, Vector2.UnitX);
        input.Feed.Release("<Keyboard>/Q");
        game.Frames(1);
        Assert.Equal(["started", "performed"], calls);

        // A zero vector lets the button go, and the cancel is told at once, before another frame.
        input.Push("<Keyboard>/q", this, Vector2.Zero);
        Assert.Equal(["started", "performed", "cancelled"], calls);

        calls.Clear();
        // Down and up fall between two frames. The tap must not get lost, so all three signals
        // come in one frame.
        input.Feed.Press("<Keyboard>/q");
        input.Feed.Release("<Keyboard>/q");
        game.Frames(1);
        Assert.Equal(["started", "performed", "cancelled"], calls);
    }

    [Fact]
    public void An_action_that_is_enabled_under_a_held_button_waits_for_the_next_press()
    {
        using var game = new GameFixture();
        var feed = GameInput.Current.Feed;
        var calls = new List<string>();
        var action = Watched(new InputAction("Tap", ControlPaths.PointerButton), calls);
        feed.Press(ControlPaths.PointerButton);
        game.Frames(1);
        action.Enabled = true;
        // The release of a press that the action never saw must stay silent too, without even a
        // cancel.
        feed.Release(ControlPaths.PointerButton);
        game.Frames(1);
        Assert.Empty(calls);

        feed.Press(ControlPaths.PointerButton);
        game.Frames(1);
        // Switching off under a held button cancels at once, so whoever heard the start also hears
        // an end.
        action.Enabled = false;
        Assert.Equal(["started", "performed", "cancelled"], calls);
    }

    [Fact]
    public void An_action_that_switches_itself_off_keeps_no_other_from_its_key()
    {
        using var game = new GameFixture();
        var calls = new List<string>();
        var first = new InputAction("Close", ControlPaths.Escape) { Enabled = true };
        // Runs while the press is being handed round. If the list of actions shrank under the
        // walk, the second action could be skipped.
        first.Performed.Subscribe(static action => action.Enabled = false);
        Watched(new InputAction("Back", ControlPaths.Escape), calls).Enabled = true;

        GameInput.Current.Feed.Press(ControlPaths.Escape);
        game.Frames(1);
        // No cancel, as the key is still down.
        Assert.Equal(["started", "performed"], calls);
    }

    [Fact]
    public void Movement_and_wheel_last_for_one_frame()
    {
        using var game = new GameFixture();
        var feed = GameInput.Current.Feed;
        var delta = new InputAction("Pan", ActionKind.Value, ControlPaths.PointerDelta) { Enabled = true };
        var scroll = new InputAction("Zoom", ActionKind.Value, "<Mouse>/scroll/y") { Enabled = true };

        feed.MovePointer(new Vector2(10, 5));
        feed.MovePointer(new Vector2(30, 5));
        feed.Scroll(new Vector2(0, -1));
        game.Frames(1);
        // Both moves add up: 10,5 and then 20,0 make 30,5, where the last move alone would be
        // 20,0. An action on a single axis has its value in X, even for scroll/y.
        Assert.Equal((new Vector2(30, 5), -1f), (delta.Value, scroll.Value.X));

        game.Frames(1);
        Assert.Equal((Vector2.Zero, Vector2.Zero), (delta.Value, scroll.Value));
    }

    private static InputAction Watched(InputAction action, List<string> calls)
    {
        action.Started.Subscribe(_ => calls.Add("started"));
        action.Performed.Subscribe(_ => calls.Add("performed"));
        action.Cancelled.Subscribe(_ => calls.Add("cancelled"));
        return action;
    }
}
