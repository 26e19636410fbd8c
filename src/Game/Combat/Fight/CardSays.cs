namespace Talvik.Fight;

/// <summary>
/// What a hero's card can tell players. Of all that is true at a moment it tells one thing, the first of this list: what must not be done, what
/// has to be done this second, what is worth doing, and only then what is better kept. Whoever does what a card says always has an answer to the
/// next great blow: foes wait for that. Only <see cref="Soon"/> asks to keep it.
/// </summary>
public enum CardSays
{
    Nothing = 0,

    /// <summary>"Wait!": a press would set off a trap.</summary>
    Wait,

    /// <summary>A foe has called this very hero, and only their own card answers.</summary>
    Called,

    /// <summary>A hand, a hammer or a heart: it does what the player is asked for first.</summary>
    Answers,

    /// <summary>"Heal!" or "Shield!": somebody needs it, and no foe asks for anything.</summary>
    Helps,

    /// <summary>A shovel: its hero gets a friend out who can do nothing.</summary>
    Frees,

    /// <summary>"Not twice!": the foe knows this trick.</summary>
    Known,

    /// <summary>A lock: it would hurt nobody now.</summary>
    InVain,

    /// <summary>Several foes would fall, or something would burst on several.</summary>
    Crowd,

    /// <summary>A fist: a foe stands open, and it strikes that one much harder.</summary>
    Strikes,

    /// <summary>A foe will ask for it next, and no other card is better for that.</summary>
    Soon,

    /// <summary>One foe would fall, or something would burst on one.</summary>
    Offers,

    /// <summary>A pale mark: it would do what a foe asks for, but is not ready.</summary>
    Lacks,
}
