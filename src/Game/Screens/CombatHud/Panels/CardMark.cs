namespace Talvik.Screens.CombatHud;

/// <summary>
/// The picture in the corner of a hero's card: what a press does about a foe that asks for something or stands open. The foe has the same one.
/// </summary>
public enum CardMark
{
    None = 0,

    /// <summary>A hand: a tank stops the present great blow, if they are pressed now.</summary>
    Stops = 1,

    /// <summary>"Not twice!", beside a crossed-out hand: the foe knows this trick.</summary>
    Known = 2,

    /// <summary>A hammer: a striker breaks it.</summary>
    Breaks = 3,

    /// <summary>A fist: it makes use of a foe that stands open.</summary>
    Strikes = 4,

    /// <summary>A heart: a healer heals whom it is aimed at.</summary>
    Heals = 5,

    /// <summary>A lock, and no colour: it strikes nobody whom a card hurts now.</summary>
    InVain = 6,
}
