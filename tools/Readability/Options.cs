/*
 * Turns the command line into one immutable record: leading words choose the task and its
 * defaults, then pairs such as "--seed 5" each replace the record with a changed copy. Anything
 * that fits no pattern turns the result into null, and the caller must then not touch it.
 */
namespace Readability;

/// <summary>What the command line asks for.</summary>
internal sealed record Options(string Task)
{
    public string? Folder { get; private init; }
    public int Rounds { get; private init; } = 1;
    public int Seed { get; private init; } = 1;
    public int Width { get; private init; } = 1280;
    public int Height { get; private init; } = 720;
    private string Only { get; init; } = "";

    public bool Wants(Meeting meeting) => meeting.Room.Contains(Only);

    public static bool TryRead(string[] args, out Options options)
    {
        // The words end at the first one that starts with a dash, so a folder's name can't start
        // with one.
        string[] words = [.. args.TakeWhile(static word => !word.StartsWith('-'))];
        // Order matters: "heaps 3" means three rounds, because numbers are tried before folders,
        // while "bosses 3" names a folder.
        var read = words switch
        {
            [] => new Options("frames"),
            ["frames" or "threats" or "words"] => new Options(words[0]),
            ["bosses" or "heaps" or "signs"] => new Options(words[0]) { Rounds = 10 },
            ["heaps" or "words" or "signs", var text] when int.TryParse(text, out int rounds) => new Options(words[0]) { Rounds = rounds },
            ["frames" or "rooms" or "talks" or "bosses" or "heaps" or "threats" or "words", var folder] => new Options(words[0]) { Folder = folder },
            _ => null,
        };
        // An option without its value leaves a chunk of one, which no pattern fits; once null, the
        // result stays null.
        foreach (string[] pair in args.Skip(words.Length).Chunk(2)) read = read?.With(pair);
        options = read!;
        return read != null;
    }

    private Options? With(string[] pair) => pair switch
    {
        ["--seed", var text] when int.TryParse(text, out int seed) => this with { Seed = seed },
        ["--size", var text] when text.Split('x') is [var x, var y] && int.TryParse(x, out int width) && int.TryParse(y, out int height) =>
            this with { Width = width, Height = height },
        ["--only", var word] => this with { Only = word },
        _ => null,
    };
}
