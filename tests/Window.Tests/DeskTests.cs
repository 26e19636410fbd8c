/*
 * Checks what a real window tells the game when a Desk handles it from outside: size, pointer,
 * buttons, keys, wheel and being minimised. A test shows one frame, opens a Desk on the window's
 * title and acts, then has Until show frames and read input until the expected thing has happened.
 * Notes is the sink that turns each event into a line of text, so that order can be compared as
 * well. The tests share one window, so whoever resizes or hides it must put it back.
 */
using System.Text;
using Engine.Desktop;
using Engine.Desktop.Input;
using Engine.Input;
using Engine.Rendering;

namespace Window.Tests;

[Collection(nameof(OwnWindow))]
public sealed class DeskTests(WindowFixture screen) : IClassFixture<WindowFixture>
{
    private readonly DrawList _nothing = new();

    [Fact]
    public void The_picture_grows_with_the_window()
    {
        screen.On(Frame);
        using var desk = new Desk(WindowFixture.Title);
        desk.Resize(900, 500);
        Assert.True(screen.On(window => Until(window, new Notes(), () => (window.Width, window.Height) == (900, 500))));
        var picture = screen.On(window => window.Capture(_nothing));
        Assert.Equal((900, 500), (picture.Width, picture.Height));
        // The other tests reckon with a height of 360, so the old size is restored and waited for.
        desk.Resize(640, 360);
        Assert.True(screen.On(window => Until(window, new Notes(), () => (window.Width, window.Height) == (640, 360))));
    }

    [Fact]
    public void The_game_hears_the_mouse_from_the_bottom_left_and_every_key()
    {
        screen.On(Frame);
        using var desk = new Desk(WindowFixture.Title);
        var notes = new Notes();
        desk.MoveTo(100, 40);
        // The desk counts 40 down from the top and the game counts up from the bottom: 360 - 40 =
        // 320.
        Expect("pointer 100,320");
        desk.Press(button: 3);
        // X calls the right button 3, the game calls it 1.
        Expect("button 1 down");
        desk.Release(button: 3);
        Expect("button 1 up");
        desk.Type('w'); // down and up at once
        Expect("text w");
        Assert.True(notes.IndexOf("W down") < notes.IndexOf("W up"));

        // The message is built after Until has returned, so it lists what was heard in the
        // meantime.
        void Expect(string note) => Assert.True(screen.On(window => Until(window, notes, () => notes.Contains(note))),
            $"no '{note}' in: {string.Join("; ", notes)}");
    }

    [Fact]
    public void No_tap_is_lost_however_slow_the_frame()
    {
        screen.On(Frame);
        using var desk = new Desk(WindowFixture.Title);
        var notes = new Notes();
        // All 24 events are sent before the next frame is shown. Each tap has its own x, from 50
        // to 57, so a lost or swapped one can be told.
        for (int i = 0; i < 8; i++)
        {
            desk.MoveTo(50 + i, 40);
            desk.Press(button: 1);
            desk.Release(button: 1);
        }
        screen.On(window => Until(window, notes, () => notes.Count(static note => note == "button 0 up") == 8));
        string[] taps =
            [.. Enumerable.Range(0, 8).SelectMany(static i => (string[])[$"pointer {50 + i},320", "button 0 down", "button 0 up"])];
        // Skips what was noted before the first tap, such as an earlier pointer position; from
        // there on nothing may be missing or added.
        Assert.Equal(taps, notes.SkipWhile(note => note != taps[0]));
    }

    [Fact]
    public void The_wheel_is_heard_however_fast_it_turns()
    {
        screen.On(Frame);
        using var desk = new Desk(WindowFixture.Title);
        var notes = new Notes();
        desk.MoveTo(70, 40);
        for (int i = 0; i < 8; i++)
        {
            const int Down = 5; // on X11 the wheel is made of buttons
            desk.Press(Down);
            desk.Release(Down);
        }
        Assert.True(screen.On(window => Until(window, notes, () => notes.Turned == -8)), string.Join("; ", notes));
    }

    /// <summary>Else a game would not end when the system asks it to, and lose what it has not saved.</summary>
    [Fact]
    public async Task A_minimised_window_holds_nobody_up()
    {
        screen.On(Frame);
        using var desk = new Desk(WindowFixture.Title);
        desk.Minimise(true);
        // The condition never holds, so all 200 rounds run, which takes at least a second of
        // sleep. If showing a frame blocked, the 20 seconds would be over first.
        var frames = Task.Run(() => screen.On(window => Until(window, new Notes(), static () => false)));
        bool goesOn = await Task.WhenAny(frames, Task.Delay(TimeSpan.FromSeconds(20))) == frames;
        // Comes before the assertion, so that a failure does not leave the shared window hidden.
        desk.Minimise(false);
        Assert.True(goesOn);
    }

    private bool Frame(GameWindow window)
    {
        window.Show(_nothing);
        return true;
    }

    private bool Until(GameWindow window, Notes notes, Func<bool> happened)
    {
        // Gives up after 200 rounds; the condition is looked at once more after the last one.
        for (int i = 0; i < 200 && !happened(); i++)
        {
            Frame(window);
            window.ReadInput(notes);
            Thread.Sleep(5);
        }
        return happened();
    }

    /// <summary>Writes down what the game would hear.</summary>
    private sealed class Notes : List<string>, IInputSink
    {
        /// <summary>How far the wheel has turned in all, in notches.</summary>
        public float Turned { get; private set; }

        public void PointerMoved(Vector2 position) => Add($"pointer {position.X},{position.Y}");
        public void ButtonChanged(int button, bool isDown) => Add($"button {button} {(isDown ? "down" : "up")}");

        public void WheelTurned(Vector2 steps)
        {
            Turned += steps.Y;
            Add($"wheel {steps.Y}");
        }

        public void KeyChanged(KeyCode key, bool isDown) => Add($"{key} {(isDown ? "down" : "up")}");
        public void KeyRepeated(KeyCode key) => Add($"{key} again");
        public void TextTyped(Rune letter) => Add($"text {letter}");
    }
}
