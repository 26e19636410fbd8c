namespace Talvik.Hints;

/// <summary>Gives each screen the hints that suit it.</summary>
public sealed class HintService(GameHintDatabase hintsDatabase)
{
    /// <summary>Index of the hint with which the next download screen begins.</summary>
    public int NextSplashHint { get; set; }

    /// <summary>All splash hints, begun one later at each call: most downloads are over before their second hint.</summary>
    public List<string> TakeSplashHints()
    {
        var hints = GetHintsForScreenContext(HintContext.SplashScreen);
        int first = NextSplashHint++ % Math.Max(1, hints.Count);
        return [.. hints[first..], .. hints[..first]];
    }

    /// <param name="number">That many at random, none twice; without a number all of them, in their order.</param>
    public List<string> GetHintsForScreenContext(HintContext context, int? number = null) => hintsDatabase.GetHints(context, number);
}
