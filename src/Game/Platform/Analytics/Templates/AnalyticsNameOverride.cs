namespace Talvik.Analytics;

/// <summary>Another name for an event or a parameter, for some destinations.</summary>
public struct AnalyticsNameOverride
{
    public string ParamName;
    public AnalyticsProvider Provider;

    /// <summary>The first that is meant for the destination, else the usual name.</summary>
    public static string Choose(AnalyticsNameOverride[] overrides, string genericName, AnalyticsProvider provider)
    {
        foreach (var name in overrides)
            if (provider != AnalyticsProvider.None && name.Provider.HasFlag(provider)) return name.ParamName;
        return genericName;
    }
}
