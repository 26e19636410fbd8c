/*
 * Plays the game by chance for a given number of game seconds, to find errors, broken values and
 * dead ends. Play alternates rounds of weighted random deeds in Romp with restarts, walks back to
 * the courtyard and departures into a realm. The deeds act through the Sitting and the input feed,
 * while the walks are left to a Player that shares the same Hands and Random. Trouble leaves as an
 * exception and ends the seed; only Distracted is caught here, by Completes. Chance comes from the
 * one Random, so an added or moved draw changes what a seed plays.
 */
using Engine.Input;
using Engine.Ui;
using Talvik.Time;
using Talvik.Tutorials;

namespace Playthrough;

/// <summary>
/// Does anything that mouse, keyboard, window and clock allow. Now and then a player has to get back to the courtyard from there.
/// </summary>
internal sealed class Monkey
{
    /// <summary>How often something is tried that a lesson may get in the way of.</summary>
    private const int Patience = 10;

    /// <summary>
    /// Any picks evenly, so the value listed three times is drawn in 3 rounds out of 7.
    /// </summary>
    private static readonly float[] FrameTimes = [1 / 60f, 1 / 30f, 1 / 20f, 1 / 15f, 1 / 10f, 1 / 10f, 1 / 10f];
    /// <summary>
    /// The first entry doubles as the size to which FindTheWayBack turns when a lesson will not
    /// end.
    /// </summary>
    private static readonly Vector2[] Windows = [new(1280, 720), new(1920, 1080), new(2560, 1080), new(1024, 768), new(600, 1000),
        new(320, 180)];
    private static readonly string[] AllKeys = [.. Enum.GetValues<KeyCode>().Select(ControlPaths.Of), ControlPaths.RightButton];
    /// <summary>
    /// Escape stands here twice and so makes up 2 picks in 12.
    /// </summary>
    private static readonly string[] GameKeys =
        [.. "1 2 3 4 5 q e escape escape enter space tab".Split(' ').Select(static key => $"<Keyboard>/{key}")];

    private readonly Sitting _game;
    private readonly Random _random;
    private readonly Hands _hands;
    private readonly Player _player;
    private readonly (int Weight, Action Do)[] _deeds;

    /// <summary>How often each control has been chosen, by its path.</summary>
    private readonly Dictionary<string, int> _uses = [];

    public Monkey(Sitting game, Random random)
    {
        (_game, _random, _hands) = (game, random, new Hands(game));
        _player = new Player(game, _hands, random) { SkipsPictures = true };
        // The weights add up to 942, so a plain click on a control is nearly half of all deeds,
        // while a freeze comes about once in 235.
        _deeds =
        [
            (450, () => Click(AnyControl())), (60, () => Click(AnyPoint())), (60, DoubleClick), (40, ClickSeveralInOneFrame), (25, Hold),
            (50, Drag), (25, Scroll), (100, PressKey), (15, ClickAndPressKey), (60, Watch), (30, FollowTheGame),
            (6, PlayProperly), (8, Resize), (5, JumpClock), (4, Freeze), (4, LookAway),
        ];
    }

    private static InputFeed Feed => GameInput.Current.Feed;

    public Outcome Play(double seconds)
    {
        _game.BootUp();
        while (_game.Played < seconds)
        {
            // A round lasts 20 to 319 game seconds, cut short where the whole time ends.
            Romp(until: Math.Min(seconds, _game.Played + 20 + _random.Next(300)));
            if (_random.Next(5) == 0) Restart();
            // One round in four ends with a walk back, and half of those walks lead on into a
            // realm. Otherwise the next round starts from wherever this one has left the game.
            if (_random.Next(4) > 0) continue;
            FindTheWayBack();
            if (_random.Next(2) == 0) SetOut();
        }
        // Comes after the time is up, so a seed passes only if its last state has a way home too.
        FindTheWayBack();
        return new Outcome { Used = [.. _uses.Keys] };
    }

    private void Romp(double until)
    {
        // Holds for the walk back as well, until the next round draws again.
        _game.FrameSeconds = Any(FrameTimes);
        double pace = Any([0, 0.2, 0.6, 1.5]); // the longest pause between two deeds
        for (int deeds = 0; _game.Played < until; deeds++)
        {
            Any(_deeds, static deed => deed.Weight).Do();
            // With a pace of 0 this runs no frame, and time moves on only through the deeds
            // themselves.
            _game.Pass(_random.NextDouble() * pace);
            if (deeds % 10 == 0) _game.Inspector.CheckValues();
        }
        _game.Inspector.CheckPositions();
        if (_random.Next(4) == 0) _game.Inspector.CheckPicture(); // painting is slow
    }

    private void FindTheWayBack()
    {
        (_player.PlaysWell, _player.GivesUp) = (_random.Next(2) == 0, _random.Next(3) == 0);
        _game.Note($"-- back to the courtyard{(_player.GivesUp ? ", giving up any run" : "")}");
        _player.GoHome();
        // GoHome can return while a lesson is still active, so it is called up to ten times more
        // before the seed fails.
        for (int waits = 0; _game.Service<FtueService>().ActiveTutorial != null; waits++)
        {
            if (waits == Patience) throw _player.Lost("A lesson never ends");
            if (waits == Patience / 2) GameScreen.Size = Windows[0]; // a building may lie below the edge of a very flat window
            _player.GoHome();
        }
        _game.Inspector.CheckValues();
    }

    /// <summary>A courtyard from which no run can begin would be a dead end too.</summary>
    private void SetOut()
    {
        _game.Note("-- into a realm");
        // Each try takes a new Departure, and the eleventh that ends in Distracted fails the seed.
        for (int attempts = 0; !Completes(new Departure(_hands, _player, _random).SetOut); attempts++)
            if (attempts == Patience) throw _player.Lost("No run comes about");
    }

    /// <summary>Lets the player go on for a while, which leaves the monkey deep in a lesson, before a boss or among the rewards.</summary>
    private void PlayProperly()
    {
        double end = _game.Played + _random.NextDouble() * (_player.IsInHub ? 5 : 90);
        (_player.PlaysWell, _player.GivesUp) = (_random.Next(2) == 0, false);
        // Runs after each of the player's waits, so the exception breaks out of GoHome at the
        // first look past the end.
        _player.Meanwhile = () =>
        {
            if (_game.Played > end) throw new Distracted("the monkey is back");
        };
        Completes(() => _player.GoHome());
        // Without this, the next walk home would throw Distracted outside Completes and fail the
        // seed.
        _player.Meanwhile = null;
    }

    /// <summary>
    /// Only Distracted counts as a plan given up. What Player.Lost returns passes through when
    /// thrown, and ends the seed.
    /// </summary>
    private bool Completes(Action plan)
    {
        try
        {
            plan();
            return true;
        }
        catch (Distracted distraction)
        {
            _game.Note($"-- {distraction.Message}");
            return false;
        }
    }

    private void Restart() => _game.StartAgain(AnyTimeSpan(), killed: _random.Next(2) == 0);

    private void Click((Vector2 Point, string Name) target)
    {
        _game.Note($"click {target.Name}");
        _game.Ui.ClickAt(target.Point);
    }

    /// <summary>A slow double click counts as two clicks.</summary>
    private void DoubleClick()
    {
        Click(AnyControl());
        bool quick = _random.Next(2) == 0;
        if (!quick) _game.Pass(0.3);
        _game.Note(quick ? "and again at once" : "and again");
        // No point is given for the second press, so it goes to wherever the pointer is by now.
        Feed.Press(ControlPaths.PointerButton, isQuick: quick);
        _game.Frame();
        _game.Ui.Release();
    }

    /// <summary>What an impatient player does while the game hangs arrives all at once.</summary>
    private void ClickSeveralInOneFrame()
    {
        // Two or three clicks. No frame runs between them, so each is aimed at the screen as it
        // was before the first.
        for (int clicks = 2 + _random.Next(2); clicks > 0; clicks--) ClickWithoutFrame();
        _game.Frame();
    }

    private void ClickAndPressKey()
    {
        ClickWithoutFrame();
        PressKey();
    }

    private void ClickWithoutFrame()
    {
        var (point, name) = AnyControl();
        _game.Note($"click {name}, and in the same frame");
        Feed.MovePointer(point);
        Feed.Press(ControlPaths.PointerButton);
        Feed.Release(ControlPaths.PointerButton);
    }

    private void Hold()
    {
        PressOn(AnyControl(), "hold");
        if (_random.Next(3) == 0) PressKey();
        _game.Pass(_random.NextDouble() * 3);
        _game.Ui.Release();
    }

    private void Drag()
    {
        var from = _random.Next(2) == 0 ? AnyControl() : AnyPoint();
        // Reaches from a tenth before the window to a tenth beyond it: at a width of 1280, from
        // -128 to 1408.
        var to = AnyPoint().Point * 1.2f - GameScreen.Size * 0.1f; // also out of the window
        PressOn(from, $"drag to {to:0} from");
        // The last step has a fraction of 1 and ends on the target. Without the cast, whole-number
        // division would give 0 for the steps before it.
        for (int step = 1, steps = 1 + _random.Next(8); step <= steps; step++)
            _game.Ui.MoveTo(Vector2.Lerp(from.Point, to, (float)step / steps));
        if (_random.Next(6) == 0) PressKey();
        _game.Ui.Release();
    }

    /// <summary>
    /// Leaves the button down, so the caller has to release it when its deed is done.
    /// </summary>
    private void PressOn((Vector2 Point, string Name) target, string deed)
    {
        _game.Note($"{deed} {target.Name}");
        Feed.MovePointer(target.Point);
        Feed.Press(ControlPaths.PointerButton);
        _game.Frame();
    }

    private void Scroll()
    {
        var (point, name) = AnyPoint();
        int notches = _random.Next(-8, 9);
        _game.Note($"turn the wheel by {notches} over {name}");
        Feed.MovePointer(point);
        Feed.Scroll(new Vector2(0, notches));
        _game.Frame();
    }

    private void PressKey()
    {
        string key = Any(_random.Next(4) == 0 ? AllKeys : GameKeys);
        _game.Note($"press {key}");
        _game.Ui.Key(key);
    }

    /// <summary>Fights need time to get anywhere.</summary>
    private void Watch() => _game.Pass(_random.NextDouble() * (_player.IsInHub ? 3 : 20));

    /// <summary>
    /// The result is dropped: false only means that the game asked for nothing.
    /// </summary>
    private void FollowTheGame() => _player.Answer();

    private void Resize()
    {
        GameScreen.Size = _random.Next(3) == 0 ? new Vector2(_random.Next(320, 3840), _random.Next(180, 2160)) : Any(Windows);
        _game.Note($"resize to {GameScreen.Size}");
        _game.Frame();
    }

    /// <summary>The game's clock for testers stands for that of the device.</summary>
    private void JumpClock()
    {
        var (time, jump) = (_game.Service<TimeService>(), AnyTimeSpan());
        _game.Note($"move the clock by {jump}");
        // The offset replaces the old one, so the old one is added in and jumps pile up.
        time.SetDebugTimeOffset(time.DebugTimeOffset + jump);
    }

    private void Freeze()
    {
        int seconds = Any([1, 5, 600]);
        _game.Note($"a frame takes {seconds} s");
        // The game gets the whole step at once, but Played grows by no more than
        // Clock.LongestStep.
        _game.Frame(seconds);
    }

    private void LookAway()
    {
        _game.Note("look at another window");
        _game.Host.Program.HasFocus.Value = false;
        _game.Pass(_random.NextDouble() * 3);
        _game.Host.Program.HasFocus.Value = true;
    }

    /// <summary>
    /// The factor runs from -0.3 to 1, so time can also go backwards: 600,000 minutes give anything
    /// from 125 days back to about 417 days ahead.
    /// </summary>
    private TimeSpan AnyTimeSpan() => TimeSpan.FromMinutes(Any([1, 40, 1500, 12_000, 600_000]) * (_random.NextDouble() * 1.3 - 0.3));

    private (Vector2 Point, string Name) AnyPoint()
    {
        var point = GameScreen.Size * new Vector2(_random.NextSingle(), _random.NextSingle());
        return (point, $"{point:0} {GameUi.Current.TopHit(point)?.Object}");
    }

    /// <summary>
    /// Prefers what it has seldom chosen, which leads it into the far corners. It seldom quits, or it would never see a boss.
    /// </summary>
    private (Vector2 Point, string Name) AnyControl()
    {
        var left = _hands.Controls.Where(static control => control.IsUsable)
            .Select(static control => (control, path: $"{control.Object}")).ToList();
        while (left.Count > 0)
        {
            // The weight is 1 for a control not yet used, 0.5 after 3 uses and 0.1 after 99, and a
            // tenth of that for "quit".
            var chosen = Any(left,
                each => (each.control.Object.Name == "quit" ? 0.1 : 1) / Math.Sqrt(1 + _uses.GetValueOrDefault(each.path)));
            // Taken out before its point is sought, so a control without one is not drawn again
            // and the loop comes to an end. Such a control does not count as used.
            left.Remove(chosen);
            if (_game.Ui.PointOn(chosen.control) is not { } point) continue;
            _uses[chosen.path] = _uses.GetValueOrDefault(chosen.path) + 1;
            return (point, chosen.path);
        }
        return AnyPoint();
    }

    private T Any<T>(T[] choices) => choices[_random.Next(choices.Length)];

    /// <summary>
    /// Subtracts the weights in turn from a random share of their sum, and takes the choice that
    /// brings it below zero. With weights 450 and 60, a draw of 480 falls to 30 and then to -30,
    /// which picks the second. The last choice stands in if rounding leaves a rest. The list must
    /// not be empty.
    /// </summary>
    private T Any<T>(IReadOnlyList<T> choices, Func<T, double> weight)
    {
        double left = _random.NextDouble() * choices.Sum(weight);
        return choices.FirstOrDefault(choice => (left -= weight(choice)) < 0, choices[^1]);
    }
}
