using Talvik.Abilities;

namespace Talvik.Stats;

/// <summary>
/// How much of a great boss's full health one press can take, with all that bursts by it: a fair piece. Of what is beyond that less and less counts.
/// Great tricks are saved from room to room, and two of them would melt it before it has shown what it can do.
/// </summary>
internal sealed class FairPieces
{
    /// <summary>The share up to which all counts, and the most that a press comes near.</summary>
    private const float Whole = 0.16f, Most = 0.24f;

    /// <summary>What the latest press of each card would have taken so far.</summary>
    private readonly Dictionary<Ability, (double BegunAt, float Share)> _presses = [];

    /// <param name="share">That one more hit of this card would take.</param>
    /// <returns>The share that it takes.</returns>
    public float Take(Ability card, float share)
    {
        float before = _presses.TryGetValue(card, out var press) && press.BegunAt == card.BegunAt ? press.Share : 0;
        _presses[card] = (card.BegunAt, before + share);
        return Count(before + share) - Count(before);
    }

    private static float Count(float share) =>
        share <= Whole ? share : Most - (Most - Whole) * MathF.Exp((Whole - share) / (Most - Whole));
}
