/*
 * Writes user properties, and events if asked to, into the log. Its static helpers turn parameter
 * values into text, and the breadcrumb handler formats its values with them too.
 */
using Engine.Content;
using Engine.Diagnostics;

namespace Talvik.Analytics;

/// <summary>Writes everything into the log.</summary>
public sealed class AnalyticsHandlerLogger : IAnalyticsHandler
{
    /// <summary>Also logs events, not only user properties.</summary>
    [Authored] private bool _verbose;

    public AnalyticsProvider Provider => AnalyticsProvider.Debugger;

    /// <summary>
    /// An int array of 1 and 2 becomes "[1, 2]". Null becomes an empty text, both alone and as an
    /// element of an array.
    /// </summary>
    public static string FormatValueString(object? value) =>
        value is Array list ? $"[{string.Join(", ", list.Cast<object?>())}]" : value?.ToString() ?? "";

    /// <summary>All values as texts, by the names that a destination has for them. Nothing if there are none.</summary>
    public static Dictionary<string, string>? FormatValues(GameEventParam[] parameters, AnalyticsProvider provider)
    {
        // Both AmplitudeClient.LogEvent and AppsFlyerClient.SendEvent take null to mean an event
        // without values.
        if (parameters.Length == 0) return null;
        var values = new Dictionary<string, string>();
        // If two parameters have the same name for this destination, the later value replaces the
        // earlier one, where Add would throw.
        foreach (var parameter in parameters) values[parameter.KeyForProvider(provider)] = FormatValueString(parameter.Value);
        return values;
    }

    public void Initialise(string userId, AnalyticsService service)
    {
    }

    public void RecordEvent(GameEvent gameEvent, string eventName, GameEventParam[] eventParams)
    {
        if (!_verbose) return;
        var values = eventParams.Select(parameter => $"{parameter.KeyForProvider(Provider)}: {FormatValueString(parameter.Value)}");
        Log.Info($"Analytics event: {eventName}\n[{string.Join(", ", values)}]");
    }

    public void RecordUserProperty(string propertyName, object value, bool setOnce) =>
        Log.Info($"Analytics user property{(setOnce ? " once" : "")}: {propertyName}\n[{value}]");
}
