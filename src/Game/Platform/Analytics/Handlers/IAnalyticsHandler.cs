namespace Talvik.Analytics;

/// <summary>A destination of events.</summary>
public interface IAnalyticsHandler
{
    /// <summary>Its own flag, by which events choose it.</summary>
    AnalyticsProvider Provider { get; }

    void Initialise(string userId, AnalyticsService service);

    /// <param name="eventName">As this destination calls it.</param>
    /// <param name="eventParams">Only those that are meant for it.</param>
    void RecordEvent(GameEvent gameEvent, string eventName, GameEventParam[] eventParams);

    /// <param name="value">A text, a number or a yes or no.</param>
    /// <param name="setOnce">The first value ever told stays.</param>
    void RecordUserProperty(string propertyName, object value, bool setOnce);
}
