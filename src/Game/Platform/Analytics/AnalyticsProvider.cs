namespace Talvik.Analytics;

/// <summary>Where events can go.</summary>
[Flags]
public enum AnalyticsProvider : uint
{
    None = 0,
    Debugger = 1,
    Breadcrumbs = 2,
    AppsFlyer = 4,
    Amplitude = 8,
    All = 0xFFFFFFFF,
}

public static class AnalyticsProviderNames
{
    /// <summary>The names of the single providers, in the order of their values.</summary>
    public static List<string> ProviderNames { get; } =
        [.. Enum.GetValues<AnalyticsProvider>().Where(provider => provider is not (AnalyticsProvider.None or AnalyticsProvider.All)).Order()
            .Select(provider => provider.ToString())];
}
