using Talvik.Abilities;

namespace Talvik.Stats;

/// <summary>
/// How much of a great boss's full health one press can take, with all that bursts by it: a fair piece. Of what is beyond that less and less counts.
/// Great tricks are saved from room to room, and two of them would melt it before it has shown what it can do. They take the greatest pieces.
/// </summary>
internal sealed class FairPieces
{
    /// <summary>The share up to which all counts, and the most that a press comes near.</summary>
    private static readonly (float Whole, float Most) OfTrick = (0.09f, 0.12f), OfUsualCard = (0.05f, 0.07f);

    /// <summary>What the latest press of each card would have taken so far.</summary>
    private readonly Dictionary<Ability, (double BegunAt, float Share)> _presses = [];

    /// <param name="share">That one more hit of this card would take.</param>
    /// <returns>The share that it takes.</returns>
    public float Take(Ability card, float share)
    {
        float before = _presses.TryGetValue(card, out var press) && press.BegunAt == card.BegunAt ? press.Share : 0;
        _presses[card] = (card.BegunAt, before + share);
        var limits = card.Type.IsUsualCard() ? OfUsualCard : OfTrick;
        return Count(before + share, limits) - Count(before, limits);
    }

    private static float Count(float share, (float Whole, float Most) limits) => share <= limits.Whole ? share
        : limits.Most - (limits.Most - limits.Whole) * MathF.Exp((limits.Whole - share) / (limits.Most - limits.Whole));
}
