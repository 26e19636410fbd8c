namespace Playthrough;

/// <summary>What came of one seed.</summary>
public sealed record Outcome
{
    /// <summary>What went wrong, with the last deeds and how to replay it.</summary>
    public string? Failure { get; init; }

    public double Hours { get; init; }

    /// <summary>Where the story stood after each run.</summary>
    public List<Standing> Standings { get; init; } = [];

    /// <summary>The run after which the story came to its end.</summary>
    public Standing? Ending { get; init; }

    /// <summary>Every run of the story.</summary>
    public IReadOnlyList<PlayedLevel> Levels { get; init; } = [];

    /// <summary>The sentences that a player of the story has met again within a few runs, and how often.</summary>
    public Dictionary<string, int> MetAgain { get; init; } = [];

    /// <summary>The paths of the controls that the monkey has used.</summary>
    public List<string> Used { get; init; } = [];
}
