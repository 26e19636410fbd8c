namespace Talvik.Screens.CombatHud;

/// <summary>
/// How a hero's card says what it has to say: an order in a word, an offer in a picture, and what foes ask for in the mark that they have too.
/// </summary>
public enum CardLook
{
    /// <summary>"Wait!"</summary>
    Wait = 0,

    /// <summary>"Answer!", with a clock.</summary>
    Call = 1,

    /// <summary>"Heal!" or "Shield!"</summary>
    Help = 2,

    /// <summary>A tank stops the present great blow.</summary>
    Hand = 3,

    /// <summary>A striker breaks it.</summary>
    Hammer = 4,

    /// <summary>A healer heals whom it is aimed at.</summary>
    Heart = 5,

    /// <summary>A friend is under something.</summary>
    Shovel = 6,

    /// <summary>No colour: it strikes nobody whom a card hurts now.</summary>
    Lock = 7,

    /// <summary>"Not twice!", beside a crossed-out hand.</summary>
    Known = 8,

    /// <summary>It makes use of a foe that stands open.</summary>
    Fist = 9,

    /// <summary>"Soon", beside the mark that it will wear.</summary>
    Soon = 10,

    /// <summary>The crossed-out face of a foe whom the card would fell, with their number if there are several.</summary>
    Fells = 11,

    /// <summary>Ice, water or paint, with the number of foes on whom the card would burst it.</summary>
    Bursts = 12,
}
