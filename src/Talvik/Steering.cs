/*
 * Reads commands from standard input and carries them out one at a time on the running game. Run
 * hands each line to Do, which picks a case by the first word and the number of words, and acts
 * through the probe, the window or the mixer. Game time passes only as commands call frame or
 * skip, so a script decides how far the game gets between two answers. An exception ends just its
 * own command: Run reports it and reads on.
 */
using System.Globalization;
using System.Text;
using Engine.Cameras;
using Engine.Desktop;
using Engine.Figures;
using Engine.Rendering;
using Engine.Sound.Mixing;
using Engine.Ui;
using Talvik.Host;
using Talvik.Tutorials;

namespace Talvik;

/// <summary>Plays the real game by written commands, so that tests and tools can sit before its window.</summary>
internal sealed class Steering(GameWindow window, GameHost game, DrawList picture, Action frame, Action<float> skip, Func<bool> isOver)
{
    /// <summary>How much time passes with each unseen step of "hurry".</summary>
    private const float HurriedStep = 1 / 30f;

    /// <summary>Frames over which art and meshes come that nobody has drawn in a hurry. A player would have seen them stand there.</summary>
    private const int FramesToCatchUp = 12;

    private const string Help = """
        wait SECONDS            lets the game run
        hurry SECONDS           the same as fast as the processor can, unseen and unheard
        click PATH | X Y        a part of the interface by its names, or a point of the 1280x720 design from the lower left
        finger                  clicks where the finger of a lesson points, or holds a button that has to be held
        hold PATH | X Y SECONDS keeps a button pressed
        drag PATH X Y           by so much
        key NAME                such as <Keyboard>/q
        type TEXT
        read PATH               the texts that can be read there
        proofread               texts on the screen that are cut, overflow, overlap, are too small or show an id
        where FIGURE HEIGHT     where a point above a figure such as hero.odell is seen, in units of the design from the lower left
        picture FILE            saves what the window shows
        record FILE             writes all that is heard from now on into a WAV file, for tools/Sounds; without a file it ends
        quit
        """;

    private readonly UiProbe _probe = new(frame);
    /// <summary>
    /// Frames that SavePicture still has to show before its picture counts. Hurry sets it, and
    /// SavePicture counts it down to zero.
    /// </summary>
    private int _missingFrames;

    /// <summary>Called whenever a command has come. Between two the game stands still.</summary>
    public required Action LineCame { get; init; }

    private FingerPointerModel Finger =>
        game.Container.Resolve<FtueService>().FingerPointer ?? throw new InvalidOperationException("Nothing is pointed at.");

    /// <summary>Answers each line with what was asked for, then "ok"; or with "failed: " and the reason.</summary>
    public void Run()
    {
        Console.InputEncoding = Console.OutputEncoding = Encoding.UTF8; // Windows has others
        // isOver is asked first, because ReadLine blocks until a line comes. The end of the input
        // gives null and ends the loop just as "quit" does.
        while (!isOver() && Console.ReadLine() is { } line && line != "quit")
        {
            LineCame();
            try
            {
                Do(line);
                Console.WriteLine("ok");
            }
            catch (Exception failure)
            {
                Console.WriteLine($"failed: {failure.Message}");
            }
        }
        // Closes a recording that is still running when the commands end.
        Record(null);
    }

    /// <param name="line">A command and what it needs. Only a text or a file at its end may have spaces in it.</param>
    private void Do(string line)
    {
        // All after the first space, with its own spaces kept: "type a  b" types both spaces,
        // while the split below drops empty parts.
        string text = line.Split(' ', 2).ElementAtOrDefault(1) ?? "";
        switch (line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            case ["wait", var seconds]: Wait(Number(seconds)); break;
            case ["hurry", var seconds]: Hurry(Number(seconds)); break;
            // The number of words tells a point from a path: "click 640 360" comes here, "click"
            // with one word goes to the next case. "hold" is told apart in the same way.
            case ["click", var x, var y]: _probe.ClickAt(Point(x, y)); break;
            case ["click", var path]: _probe.Click(path); break;
            case ["finger"]: _probe.Follow(Finger, Wait); break;
            case ["hold", var x, var y, var seconds]: _probe.ClickAt(Point(x, y), () => Wait(Number(seconds))); break;
            case ["hold", var path, var seconds]: Hold(path, Number(seconds)); break;
            case ["drag", var path, var x, var y]: _probe.Drag(path, new Vector2(Number(x), Number(y))); break;
            case ["key", var name]: _probe.Key(name); break;
            case ["type", ..]: _probe.Type(text); break;
            case ["read", var path]: Console.WriteLine(_probe.Read(path)); break;
            case ["proofread"]: _probe.Proofread().ForEach(Console.WriteLine); break;
            case ["where", var figure, var height]: Console.WriteLine(Where(figure, Number(height))); break;
            case ["picture", _, ..]: SavePicture(text); break;
            // Has to stand before the next case, whose pattern fits a lone "record" as well.
            case ["record"]: Record(null); break;
            case ["record", ..]: Record(new Recording(text)); break;
            case ["help"]: Console.WriteLine(Help); break;
            default: throw new ArgumentException("there is no such command; \"help\" lists them");
        }
    }

    /// <summary>
    /// Runs whole frames until the game's real time has reached the end, so it may overshoot by
    /// part of a frame. Zero seconds run no frame. It stops early when the game is over, as the
    /// clock might then never get there.
    /// </summary>
    private void Wait(float seconds)
    {
        double end = game.Loop.Clock.RealSeconds + seconds;
        while (game.Loop.Clock.RealSeconds < end && !isOver()) frame();
    }

    /// <summary>
    /// Goes in whole steps and rounds up: 0.05 seconds take two steps of 1/30, about 0.067 seconds.
    /// The frames to catch up are set, not added, so two hurries in a row still ask for 12.
    /// </summary>
    private void Hurry(float seconds)
    {
        for (float passed = 0; passed < seconds && !isOver(); passed += HurriedStep) skip(HurriedStep);
        _missingFrames = FramesToCatchUp;
    }

    /// <summary>
    /// The seconds are parsed before this is called, so a bad number fails before anything is
    /// pressed.
    /// </summary>
    private void Hold(string path, float seconds)
    {
        _probe.Press(path);
        Wait(seconds);
        _probe.Release();
    }

    /// <summary>
    /// Right after a hurry this shows 12 frames and then draws once more for the file; a second
    /// picture directly after it draws only once. None of this calls frame or skip.
    /// </summary>
    private void SavePicture(string file)
    {
        for (; _missingFrames > 0; _missingFrames--)
        {
            game.Draw(picture);
            window.Show(picture);
        }
        game.Draw(picture);
        window.Capture(picture).Save(file);
    }

    /// <summary>
    /// Null ends the recording. The mixer gets the new one before the old is disposed, so it is
    /// never left holding one that is closed.
    /// </summary>
    private void Record(Recording? recording)
    {
        var last = game.Mixer.Recording;
        game.Mixer.Recording = recording;
        last?.Dispose();
    }

    private string Where(string figure, float height)
    {
        var thing = game.Loop.Scenes.FindAll<Model>().Find(model => model.Figure == figure)
            ?? throw new ArgumentException($"there is no '{figure}'");
        var camera = game.Container.Resolve<CameraSteps>().Main ?? throw new InvalidOperationException("nobody looks at the world");
        // The height is added in the world, before the projection. Dividing by the scale undoes
        // what Point does, so the printed numbers can go straight into "click".
        var seen = camera.View.ToScreen(thing.Transform.Position + Vector3.UnitY * height) / GameScreen.Scale;
        return string.Create(CultureInfo.InvariantCulture, $"{seen.X:0} {seen.Y:0}");
    }

    /// <summary>
    /// From design units to pixels of the window: at a scale of 1.5, "640 360" becomes 960, 540.
    /// </summary>
    private static Vector2 Point(string x, string y) => new Vector2(Number(x), Number(y)) * GameScreen.Scale;

    /// <summary>
    /// Reads a decimal point whatever the system's language is. Text that is no number throws, and
    /// Run answers with "failed: ".
    /// </summary>
    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
