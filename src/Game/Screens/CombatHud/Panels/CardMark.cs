namespace Talvik.Screens.CombatHud;

/// <summary>The picture in the corner of a hero's card. While a foe asks for something, each card that does it wears the picture that the foe has beside its word.</summary>
public enum CardMark
{
    None = 0,

    /// <summary>A hand: it stops great blows as a rule. Seen only while nobody asks for anything.</summary>
    Stopper = 1,

    /// <summary>A crossed-out hand: some foe knows this trick.</summary>
    SeenThrough = 2,

    /// <summary>The hand is lit: it stops the present blow, if it is pressed now.</summary>
    Stops = 3,

    /// <summary>A hammer: it breaks the shield behind which the present one is wound up.</summary>
    Breaks = 4,

    /// <summary>A fist: it makes use of a foe that stands open.</summary>
    Strikes = 5,
}
