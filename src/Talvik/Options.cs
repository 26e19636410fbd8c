/*
 * Turns the command line into one immutable record, or into an ArgumentException whose message
 * says what is wrong. Read puts the words into a queue and hands them to With, which handles one
 * option and takes its value, if it needs one, from the same queue. The content folder and the
 * scene are checked only when the queue is empty, so the options may come in any order. Of an
 * option given twice, the later value holds.
 */
using Engine.Desktop;
using Engine.Desktop.Drawing;
using Talvik.Files;
using Talvik.Saves;

namespace Talvik;

/// <summary>What can be asked of the program when it starts.</summary>
internal sealed record Options
{
    public const string Help = """
        Options:
          --scene NAME        begins in a scene for authors: abilities, room
          --size 1280x720     of the window
          --quality fine      or plain, for slow machines; chosen by itself otherwise
          --user FOLDER       keeps progress and settings there
          --content FOLDER    reads what is authored from there: for authors who try things out
          --prepare           fills the cache with music, sounds and figures, and ends
          --debug             for testers: error popups, and a menu behind three quick clicks in the upper right corner
          --steered           takes commands from standard input, a line each; "help" lists them
        """;

    public string? Scene { get; private init; }
    public int Width { get; private init; } = 1280;
    public int Height { get; private init; } = 720;
    /// <summary>
    /// Null unless --quality was given, so that a reader can tell a wish from no wish. Preparing
    /// falls back to DrawingQuality.Likely.
    /// </summary>
    public DrawingQuality? Quality { get; private init; }
    public bool IsForTesters { get; private init; }
    public bool IsSteered { get; private init; }
    public bool IsPreparing { get; private init; }
    public GameFolders Folders { get; private init; } = GameFolders.Default;

    /// <summary>There is no save, so the game begins in a realm.</summary>
    public bool IsForNewPlayer => !File.Exists(Path.Combine(Folders.User, SaveService.SaveFileName));

    /// <exception cref="ArgumentException">Says what is wrong.</exception>
    public static Options Read(string[] arguments)
    {
        var options = new Options();
        var words = new Queue<string>(arguments);
        while (words.TryDequeue(out string? word)) options = options.With(word, words);
        // Read only after the loop, since --content may come after --scene. The title picture is
        // the mark of a content folder, and the default folder has to pass this check too.
        string content = options.Folders.Content;
        if (!File.Exists(Path.Combine(content, TitleScreen.PictureName))) throw new ArgumentException($"'{content}' is no content folder");
        if (options.Scene is { } scene && !File.Exists(Path.Combine(content, "scenes", $"{scene}.json")))
            throw new ArgumentException($"there is no scene '{scene}'");
        return options;
    }

    /// <summary>
    /// Returns a changed copy and leaves this one as it is. The word is already out of the queue,
    /// and rest begins with what follows it.
    /// </summary>
    private Options With(string word, Queue<string> rest)
    {
        // Takes the next word whatever it looks like: "--scene --debug" asks for a scene named
        // "--debug" and does not turn on IsForTesters. With nothing left, it throws.
        string Value() => rest.TryDequeue(out string? value) ? value : throw new ArgumentException($"{word} needs a value");
        return word switch
        {
            "--scene" => this with { Scene = Value() },
            "--size" => WithSize(Value()),
            "--quality" =>
                this with
                {
                    Quality = Value() switch
                    {
                        "fine" => DrawingQuality.Fine,
                        "plain" => DrawingQuality.Plain,
                        var other => throw new ArgumentException($"there is no quality '{other}'")
                    }
                },
            "--user" => this with { Folders = Folders with { User = Path.GetFullPath(Value()) } },
            "--content" => this with { Folders = Folders with { Content = Path.GetFullPath(Value()) } },
            "--debug" => this with { IsForTesters = true },
            "--steered" => this with { IsSteered = true },
            "--prepare" => this with { IsPreparing = true },
            _ => throw new ArgumentException($"there is no option {word}"),
        };
    }

    /// <summary>
    /// Takes two whole numbers around a small x, both within the limits of WindowOptions, ends
    /// included. "1280x720" splits into two parts and fits; "1280" gives one part and "1x2x3"
    /// three, so the pattern turns them down before a number is read.
    /// </summary>
    private Options WithSize(string text) =>
        text.Split('x') is [var width, var height] && int.TryParse(width, out int w) && int.TryParse(height, out int h)
            && w is >= WindowOptions.LeastWidth and <= WindowOptions.LargestSide
            && h is >= WindowOptions.LeastHeight and <= WindowOptions.LargestSide
            ? this with { Width = w, Height = h }
            : throw new ArgumentException(
                $"'{text}' is no size from {WindowOptions.LeastWidth}x{WindowOptions.LeastHeight} "
                + $"to {WindowOptions.LargestSide}x{WindowOptions.LargestSide}");
}
