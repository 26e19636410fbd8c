namespace Engine.Sound.Music;

/// <summary>Notes one after another: "C5 . F5+A5"; a point rests, a plus joins.</summary>
public sealed class Tune
{
    /// <summary>The notes of each step, none for a rest.</summary>
    public required IReadOnlyList<int[]> Steps { get; init; }

    public static Tune Read(string text) => new()
    {
        Steps = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(step => step == "." ? [] : step.Split('+').Select(Pitch.Read).ToArray())],
    };
}
