using Engine.Content;
using Engine.Loop;

namespace Talvik.Hints;

/// <summary>All hints, in the order in which they are shown.</summary>
public sealed class GameHintDatabase : Asset
{
    [Authored] private List<GameHint> _hints = [];

    /// <param name="number">That many at random, none twice; without a number all of them, in their order.</param>
    public List<string> GetHints(HintContext context, int? number = null)
    {
        var candidates = _hints.FindAll(hint => (hint.Context & context) == context);
        var chosen = candidates;
        if (number < candidates.Count)
        {
            chosen = [];
            while (chosen.Count < number)
            {
                int drawn = GameRandom.Below(candidates.Count);
                chosen.Add(candidates[drawn]);
                candidates.RemoveAt(drawn);
            }
        }
        return chosen.ConvertAll(hint => hint.Text);
    }
}
