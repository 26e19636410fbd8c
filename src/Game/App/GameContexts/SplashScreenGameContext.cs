namespace Talvik.GameContexts;

/// <summary>While the game starts.</summary>
public sealed class SplashScreenGameContext : GenericGameContext;
