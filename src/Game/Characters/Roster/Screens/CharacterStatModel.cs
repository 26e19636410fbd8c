namespace Talvik.Roster;

/// <summary>One value of a hero, as a line of a screen shows it.</summary>
public sealed class CharacterStatModel
{
    public float Value;

    /// <summary>The value is a fraction, and is written as a percentage.</summary>
    public bool IsPercentage;

    /// <summary>If the value is higher than the one shown before, the rise is animated.</summary>
    public bool CanAnimate;
}
