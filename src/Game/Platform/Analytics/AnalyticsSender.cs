using Engine.Diagnostics;

namespace Talvik.Analytics;

/// <summary>Sends events by their names.</summary>
public sealed class AnalyticsSender(AnalyticsService analyticsService, AnalyticsParameterCache paramCache)
{
    /// <param name="values">What only the sender knows. Only what the event's template asks for is sent.</param>
    public void Send(string eventName, Dictionary<string, object?> values)
    {
        if (analyticsService.FindTemplate(eventName) is { } template)
            analyticsService.RecordEvent(AnalyticsUtils.CreateEventUsingRealDataAndCustomParams(template, paramCache, values));
        else Log.Warning($"Couldn't find analytics template '{eventName}'");
    }
}
