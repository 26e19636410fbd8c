namespace Talvik.Fight;

/// <summary>
/// What a hero's card can tell players. Of all that is true at a moment it tells one thing, the first of this list. Help, shovels and "Soon" stand
/// on one card at a time. Whoever does what a card says always has an answer to the next great blow: foes wait for that.
/// </summary>
public enum CardSays
{
    Nothing = 0,

    /// <summary>"Wait!": a press would set off a trap.</summary>
    Wait,

    /// <summary>A foe has called this very hero, and only their own card answers.</summary>
    Called,

    /// <summary>"Help!" or "Shield!": somebody needs it. While a foe asks for something that is only who is nearly down.</summary>
    Helps,

    /// <summary>A hand, a hammer or a heart: it does what the player is asked for first.</summary>
    Answers,

    /// <summary>A shovel: its hero gets out friends who can do nothing.</summary>
    Frees,

    /// <summary>"Not twice!": the foe who asks to be stopped knows this trick.</summary>
    Known,

    /// <summary>Nothing to be seen: it would hurt nobody now, and whoever presses it hears why it is kept.</summary>
    InVain,

    /// <summary>A fist: a foe stands open, and it strikes that one much harder. Or it smashes what holds something for the squad.</summary>
    Strikes,

    /// <summary>A foe will ask for it next, and no other card is better for that. Or it is asked for already, and this one is back first.</summary>
    Soon,
}
