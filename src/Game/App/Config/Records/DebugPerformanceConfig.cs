namespace Talvik.Config;

/// <summary>Nobody reads it yet.</summary>
public struct DebugPerformanceConfig
{
    public bool Enabled;
}
