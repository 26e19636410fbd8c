namespace Talvik.GameContexts;

/// <summary>The game context of the boot scene.</summary>
public sealed class SplashScreenGameContext : GenericGameContext;
