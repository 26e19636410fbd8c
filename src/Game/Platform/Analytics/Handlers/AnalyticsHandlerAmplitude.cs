using Engine.Content;
using Engine.Diagnostics;

namespace Talvik.Analytics;

/// <summary>Sends everything to the Amplitude service, once the game has a project there.</summary>
public sealed class AnalyticsHandlerAmplitude : IAnalyticsHandler
{
    /// <summary>The project's key at the service. Without it nothing is sent.</summary>
    [Authored] private string _apiKey = "";

    /// <summary>Where the service takes events.</summary>
    [Authored] private string _serverUrl = "";

    private AmplitudeClient? _amplitude;

    public AnalyticsProvider Provider => AnalyticsProvider.Amplitude;

    public void Initialise(string userId, AnalyticsService service)
    {
        if (_apiKey.Length == 0 || !Uri.TryCreate(_serverUrl, UriKind.Absolute, out var address)) return;
        Log.Info("Amplitude started");
        _amplitude = new AmplitudeClient(address, _apiKey, userId, service.DeviceID);
    }

    public void RecordEvent(GameEvent gameEvent, string eventName, GameEventParam[] eventParams)
    {
        if (_amplitude == null)
        {
            Log.Info($"Amplitude: Discarding {eventName} event as Handler disabled");
            return;
        }
        Log.Info($"Amplitude: Sending Analytic {eventName}");
        _amplitude.LogEvent(eventName, AnalyticsHandlerLogger.FormatValues(eventParams, Provider));
    }

    public void RecordUserProperty(string propertyName, object value, bool setOnce)
    {
        if (setOnce) _amplitude?.SetOnceUserProperty(propertyName, value);
        else _amplitude?.SetUserProperty(propertyName, value);
    }
}
