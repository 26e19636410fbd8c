namespace Talvik.Quality;

/// <summary>Nobody reads it yet.</summary>
public struct DebugPerformanceConfig
{
    public bool Enabled;
}
