namespace Talvik.Build;

/// <summary>Which build of the game this is.</summary>
public sealed class BuildInfo : TeamCityBuildInfo
{
    public static BuildInfo FindInstance() => BuildInfoHelper<BuildInfo>.Current;
}
