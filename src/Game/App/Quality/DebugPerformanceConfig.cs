namespace Talvik.Quality;

/// <summary>Switches performance figures for testers. No feature depends on it.</summary>
public struct DebugPerformanceConfig
{
    public bool Enabled;
}
