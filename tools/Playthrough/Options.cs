namespace Playthrough;

/// <summary>What the command line asks for.</summary>
public sealed record Options(string Task)
{
    public const string Story = "story", Monkey = "monkey", Presses = "presses";

    public int First { get; init; }
    public int Seeds { get; init; } = 20;
    public double Hours { get; init; } = 200;
    public int Jobs { get; init; } = Environment.ProcessorCount;

    /// <summary>The story stops after so many runs, wherever it is by then.</summary>
    public int? Runs { get; init; }

    /// <summary>The file of the save from which the monkey starts.</summary>
    public string? Save { get; init; }

    /// <summary>Plays only the first seed, and tells every deed.</summary>
    public bool Replay { get; init; }

    /// <summary>The folder of all that is authored.</summary>
    public string Content { get; init; } = "content";

    /// <returns>Null for what cannot be understood.</returns>
    public static Options? Read(string[] words) => words is [Story or Monkey or Presses, ..]
        ? new Options(words[0]) { Seeds = words[0] == Presses ? 1 : 20 }.With(words.AsSpan(1)) : null;

    /// <summary>The command line that plays the first seed again.</summary>
    public string[] Words() => Task == Story
        ? [Task, "--first", $"{First}", .. Runs == null ? [] : (string[])["--runs", $"{Runs}"]]
        : [Task, "--first", $"{First}", "--hours", $"{Hours}", .. Save == null ? [] : (string[])["--save", Save]];

    private Options? With(ReadOnlySpan<string> words) => words switch
    {
        [] => this,
        ["--replay", .. var rest] => (this with { Replay = true }).With(rest),
        ["--save", var file, .. var rest] when File.Exists(file) => (this with { Save = file }).With(rest),
        ["--hours", var word, .. var rest] when double.TryParse(word, out double hours) && hours > 0 =>
            (this with { Hours = hours }).With(rest),
        [var name, var word, .. var rest] when int.TryParse(word, out int number) => With(name, number)?.With(rest),
        _ => null,
    };

    private Options? With(string name, int number) => (name, number) switch
    {
        ("--first", >= 0) => this with { First = number },
        ("--seeds", > 0) => this with { Seeds = number },
        ("--jobs", > 0) => this with { Jobs = number },
        ("--runs", > 0) => this with { Runs = number },
        _ => null,
    };
}
