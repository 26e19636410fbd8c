using Engine.Content;
using Engine.Diagnostics;
using Engine.Loop;
using R3;

namespace Talvik.Analytics;

/// <summary>
/// Sends events to the AppsFlyer service, once the game has an account there, and passes on how the player came to the game.
/// </summary>
public sealed class AnalyticsHandlerAppsFlyer : IAnalyticsHandler
{
    /// <summary>Starts with the game instead of waiting to be started.</summary>
    [Authored] private bool _startEnabled;

    /// <summary>Asks how the player came to the game.</summary>
    [Authored] private bool _getConversionData;

    /// <summary>Writes the service's answers into the log.</summary>
    [Authored] private bool _verbose = true;

    /// <summary>Writes the name of each sent event into the log.</summary>
    [Authored] private bool _debug;

    /// <summary>The key of the game's account at the service. Without it nothing is sent.</summary>
    [Authored] private string _devKey = "";
    [Authored] private string _appId = "";

    /// <summary>Where the service takes events.</summary>
    [Authored] private string _serverUrl = "";

    private string _userId = "";
    private AnalyticsService? _analyticsService;
    private AppsFlyerClient? _client;

    public AnalyticsProvider Provider => AnalyticsProvider.AppsFlyer;
    public string AppId => _appId;

    public void Initialise(string userId, AnalyticsService service)
    {
        (_userId, _analyticsService) = (userId, service);
        if (_startEnabled) Enable();
    }

    /// <summary>Begins to send. Only the first call does anything.</summary>
    public void Enable()
    {
        if (_client != null || _analyticsService == null || _devKey.Length == 0
            || !Uri.TryCreate(_serverUrl, UriKind.Absolute, out var address))
            return;
        _client = new AppsFlyerClient(address, _appId, _devKey, _analyticsService.DeviceID, _userId);
        if (_verbose) _client.Answered += status => Log.Info($"AppsFlyerOnRequestResponse: status code {status}");
        if (_getConversionData)
        {
            var conversionHandler = new AppsFlyerConversionHandler();
            conversionHandler.AttributionData.Subscribe(_analyticsService.SetAttributionData);
            conversionHandler.ConversionData.Subscribe(_analyticsService.SetConversionData);
            _client.FindConversionData(conversionHandler).Detach();
        }
        Log.Info($"AppsFlyerInitialise: debug {_debug}, conversion data {_getConversionData}");
        _analyticsService.SetAppsFlyerId(_client.AttributionId);
    }

    public void RecordEvent(GameEvent gameEvent, string eventName, GameEventParam[] eventParams)
    {
        if (_client != null && _debug) Log.Info($"AppsFlyer: Sending {eventName}");
        if (_client == null) Log.Info("AppsFlyer: Discarding event as Handler disabled");
        else _client.SendEvent(eventName, AnalyticsHandlerLogger.FormatValues(eventParams, Provider));
    }

    /// <summary>Does nothing: this service takes no user properties.</summary>
    public void RecordUserProperty(string propertyName, object value, bool setOnce)
    {
    }
}
