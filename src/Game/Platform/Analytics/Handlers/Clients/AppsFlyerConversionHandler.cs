/*
 * Turns the callbacks of the attribution service into streams, separate ones for data and for
 * errors. Each callback hands its own name and text to Tell, and the type of the target stream
 * picks the overload: data are parsed from JSON, errors are passed on as they are.
 */
using System.Text.Json;
using Engine.Diagnostics;
using Engine.Streams;
using R3;

namespace Talvik.Analytics;

/// <summary>Hears from the AppsFlyer service how the player came to the game. The service names the calls.</summary>
public sealed class AppsFlyerConversionHandler
{
    private readonly Event<Dictionary<string, object?>> _attributionData = new(), _conversionData = new();
    private readonly Event<string> _attributionError = new(), _conversionError = new();

    public Observable<Dictionary<string, object?>> AttributionData => _attributionData;
    public Observable<string> AttributionError => _attributionError;
    public Observable<Dictionary<string, object?>> ConversionData => _conversionData;
    public Observable<string> ConversionError => _conversionError;

    public void onConversionDataSuccess(string conversionData) => Tell(nameof(onConversionDataSuccess), conversionData, _conversionData);
    public void onConversionDataFail(string error) => Tell(nameof(onConversionDataFail), error, _conversionError);
    public void onAppOpenAttribution(string attributionData) => Tell(nameof(onAppOpenAttribution), attributionData, _attributionData);
    public void onAppOpenAttributionFailure(string error) => Tell(nameof(onAppOpenAttributionFailure), error, _attributionError);

    private static void Tell(string call, string text, Event<Dictionary<string, object?>> data)
    {
        // Logged before parsing, so that a text which is no valid JSON still shows up in the log
        // before the exception reaches the caller.
        Log.Info($"{call}: {text}");
        // The JSON text "null" gives an empty dictionary. Other values arrive as JsonElement, not
        // as string or number, because the declared type is object.
        data.Publish(JsonSerializer.Deserialize<Dictionary<string, object?>>(text) ?? []);
    }

    private static void Tell(string call, string text, Event<string> errors)
    {
        Log.Info($"{call}: {text}");
        errors.Publish(text);
    }
}
