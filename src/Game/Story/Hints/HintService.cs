namespace Talvik.Hints;

/// <summary>Gives each screen the hints that suit it.</summary>
public sealed class HintService(GameHintDatabase hintsDatabase)
{
    /// <param name="number">That many at random, none twice; without a number all of them, in their order.</param>
    public List<string> GetHintsForScreenContext(HintContext context, int? number = null) => hintsDatabase.GetHints(context, number);
}
