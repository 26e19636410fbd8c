namespace Talvik.Quality;

/// <summary>What testers see of the game's speed.</summary>
public struct DebugQualityConfig
{
    public bool ShowFPS;
}
