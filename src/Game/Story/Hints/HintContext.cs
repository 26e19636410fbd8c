namespace Talvik.Hints;

/// <summary>The screens that a hint suits.</summary>
[Flags]
public enum HintContext
{
    SplashScreen = 1,
    LoadingScreen = 2,
    FailureScreen = 4,

    /// <summary>After a defeat in an ordinary fight in which great blows came down.</summary>
    RedRings = 8,

    /// <summary>After great blows of a great boss.</summary>
    GreatBoss = 16,

    /// <summary>After a defeat without a great blow: the squad was too weak, or badly chosen.</summary>
    PlainHits = 32,
}
