using Engine.Content;
using Talvik.Common.Collections;

namespace Talvik.Hints;

/// <summary>All hints, in the order in which they are shown.</summary>
public sealed class GameHintDatabase : Asset
{
    [Authored] private List<GameHint> _hints = [];

    /// <param name="number">That many at random, none twice; without a number all of them, in their order.</param>
    public List<string> GetHints(HintContext context, int? number = null)
    {
        var hints = _hints.FindAll(hint => (hint.Context & context) == context);
        if (number < hints.Count) hints.Shuffle();
        return [.. hints.Take(number ?? hints.Count).Select(static hint => hint.Text)];
    }
}
