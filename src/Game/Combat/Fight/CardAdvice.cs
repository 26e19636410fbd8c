using Talvik.Abilities;
using Talvik.StatusEffects;

namespace Talvik.Fight;

/// <summary>What a hero's card tells players at a moment, and nothing else.</summary>
/// <param name="Answer">What it does about a foe, or will be asked for.</param>
/// <param name="IsShield">Whether it helps by a shield, and does not heal.</param>
/// <param name="Call">What a foe has done to its hero.</param>
public readonly record struct CardAdvice(
    CardSays Says, BlowAnswer Answer = BlowAnswer.Stop, bool IsShield = false, StatusEffectInstance? Call = null)
{
    /// <summary>Whether it strikes a thing that holds what players can have, and no foe.</summary>
    public bool IsGift { get; init; }

    /// <summary>Whether other cards answer the same foe, so that players choose by what else each of them does.</summary>
    public bool IsChoice { get; init; }

    /// <summary>What the squad gets for this answer, where that is not what the card usually does.</summary>
    public string? Gain { get; init; }

    /// <summary>Whether it is a great trick that had better be kept: a usual card does the same for now.</summary>
    public bool IsSpare { get; init; }

    /// <summary>Whether it asks to be pressed at this moment.</summary>
    public bool IsOrder => !IsSpare && !IsGift && Says is CardSays.Called or CardSays.Answers or CardSays.Helps or CardSays.Frees or CardSays.Strikes;
}
