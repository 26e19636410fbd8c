namespace Talvik.Screens.CombatHud;

/// <summary>The hand on a hero's card, which tells whether that stops great blows.</summary>
public enum CardHand
{
    None = 0,

    /// <summary>It does so as a rule.</summary>
    Red = 1,

    /// <summary>It does so as a rule, but not the present one, or not the next one of a foe that knows the trick.</summary>
    Grey = 2,

    /// <summary>It stops the present one, if it is pressed now.</summary>
    Lit = 3,

    /// <summary>No hand but a hammer: it breaks the shield behind which the present one is wound up.</summary>
    Hammer = 4,
}
