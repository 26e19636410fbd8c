using Engine.Diagnostics;
using Engine.Streams;
using R3;
using Talvik.Files;

namespace Talvik.Analytics;

/// <summary>Routes events and user properties to the analytics handlers. Before it is initialised they are dropped.</summary>
public sealed class AnalyticsService(AnalyticsConfig config, Device device, PlayerSettings playerSettings) : IDisposable
{
    private readonly CompositeDisposable _disposables = [];
    private readonly CurrentValue<AnalyticsID> _userId = new(AnalyticsID.Default);
    private readonly CurrentValue<bool> _initialised = new(false);
    private readonly CurrentValue<string?> _appsFlyerId = new(null);
    private readonly CurrentValue<Dictionary<string, object?>?> _attributionData = new(null);
    private readonly CurrentValue<Dictionary<string, object?>?> _conversionData = new(null);
    private bool _takesEvents;

    public AnalyticsConfig Config { get; set; } = config;
    public Observable<bool> Initialised => _initialised;
    public AnalyticsID UserID => _userId.Value;
    public Observable<AnalyticsID> ObserveUserID => _userId;
    public string DeviceID => device.Id;

    /// <summary>Finds out who plays and starts all handlers. Only the first call does anything.</summary>
    public void Initialise()
    {
        if (!_initialised.Value) _disposables.Add(AnalyticsULID.GetULID(playerSettings).Subscribe(Start));
    }

    public AnalyticsEventTemplate? FindTemplate(string name)
    {
        var template = Config.Templates.Find(template => template.GenericEventName == name);
        if (template == null)
            Log.Warning($"Couldn't find AnalyticsEvent template called {name}, make sure to use Sync in the AnalyticsConfig if its new");
        return template;
    }

    public T? FindHandler<T>() where T : class, IAnalyticsHandler =>
        (T?)Config.Handlers.FirstOrDefault(handler => handler.GetType() == typeof(T));

    public void RecordEvent(GameEvent gameEvent)
    {
        if (!IsInitialised()) return;
        foreach (var handler in Config.Handlers)
        {
            var provider = handler.Provider;
            if (gameEvent.Template.DoesProviderHandleEvent(provider))
                handler.RecordEvent(gameEvent, gameEvent.EventName(provider), [.. gameEvent.EventParameters(provider)]);
        }
    }

    /// <summary>Tells every handler something about the player.</summary>
    /// <param name="value">A text or a number.</param>
    /// <param name="recordOnce">The first value ever told stays.</param>
    public void RecordUserParameter(string paramName, object value, bool recordOnce)
    {
        if (!IsInitialised()) return;
        foreach (var handler in Config.Handlers) handler.RecordUserProperty(paramName, value, recordOnce);
    }

    public void SetAppsFlyerId(string id) => _appsFlyerId.Value = id;
    public void SetAttributionData(Dictionary<string, object?> data) => _attributionData.Value = data;
    public void SetConversionData(Dictionary<string, object?> data) => _conversionData.Value = data;

    /// <summary>The last one at once, if there was any.</summary>
    public Observable<string> ObserveAppsFlyerId() => _appsFlyerId.WhereNotNull();
    public Observable<Dictionary<string, object?>> ObserveAttributionData() => _attributionData.WhereNotNull();
    public Observable<Dictionary<string, object?>> ObserveConversionData() => _conversionData.WhereNotNull();

    public void Dispose() => _disposables.Dispose();

    private void Start(AnalyticsID id)
    {
        _userId.Value = id;
        _takesEvents = true;
        foreach (var handler in Config.Handlers) handler.Initialise(id.ID, this);
        _initialised.Value = true; // last, or what its observers send at once would reach handlers that are not ready
    }

    private bool IsInitialised()
    {
        if (!_takesEvents) Log.Warning("Analytics system not fully initialised, event discarded");
        return _takesEvents;
    }
}
