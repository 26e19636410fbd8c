namespace Talvik.Hints;

// STAND-IN: where hints appear, as the hints define it
[Flags]
public enum HintContext { SplashScreen = 1, LoadingScreen = 2, FailureScreen = 4 }
