namespace Talvik.Hints;

/// <summary>The screens that a hint suits.</summary>
[Flags]
public enum HintContext
{
    SplashScreen = 1,
    LoadingScreen = 2,
    FailureScreen = 4,

    /// <summary>After a defeat in which most of the last health went to great blows that Tanks stop.</summary>
    RedRings = 8,

    /// <summary>To those that strikers break.</summary>
    PurpleRings = 16,

    /// <summary>To those that healers see to.</summary>
    GreenRings = 32,

    /// <summary>To those that only a card of the squad's own set off.</summary>
    Provoked = 64,

    /// <summary>To a great boss's storm.</summary>
    Storm = 128,

    /// <summary>To blows without a sign: the squad was too weak, or badly chosen.</summary>
    PlainHits = 256,

    /// <summary>To great blows for whose answer the card was ready, and the mana was not.</summary>
    NoMana = 512,
}
