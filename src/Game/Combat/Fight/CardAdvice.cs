using Engine.Ui;
using Talvik.Abilities;
using Talvik.StatusEffects;

namespace Talvik.Fight;

/// <summary>What a hero's card tells players at a moment, and nothing else.</summary>
/// <param name="Answer">What it does about a foe, or will be asked for.</param>
/// <param name="IsShield">Whether it helps by a shield, and does not heal.</param>
/// <param name="Call">What a foe has done to its hero.</param>
/// <param name="Sign">Who would fall, or what would burst.</param>
/// <param name="Count">On how many.</param>
public readonly record struct CardAdvice(
    CardSays Says, BlowAnswer Answer = BlowAnswer.Stop, bool IsShield = false, StatusEffectInstance? Call = null, Sprite? Sign = null, int Count = 0)
{
    /// <summary>Whether it shows who would fall.</summary>
    public bool IsEnd { get; init; }

    /// <summary>Whether it shows who holds something that players can have.</summary>
    public bool IsGift { get; init; }

    /// <summary>Whether it is a great trick that had better be kept: a usual card does the same for now.</summary>
    public bool IsSpare { get; init; }

    /// <summary>Whether it asks to be pressed at this moment.</summary>
    public bool IsOrder => !IsSpare && Says is CardSays.Called or CardSays.Answers or CardSays.Helps or CardSays.Frees or CardSays.Strikes;
}
