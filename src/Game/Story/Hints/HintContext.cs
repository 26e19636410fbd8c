namespace Talvik.Hints;

/// <summary>The screens that a hint suits.</summary>
[Flags]
public enum HintContext
{
    SplashScreen = 1,
    LoadingScreen = 2,
    FailureScreen = 4,
}
