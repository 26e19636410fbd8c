using System.Text.Json;
using System.Text.Json.Nodes;
using Engine.Loop;

namespace Talvik.Analytics;

/// <summary>Talks to the AppsFlyer service over the net.</summary>
internal sealed class AppsFlyerClient(Uri serverUrl, string appId, string devKey, string deviceId, string userId)
{
    private readonly AnalyticsPost _post = new(new Uri(serverUrl, appId)) { Headers = { { "authentication", devKey } } };

    /// <summary>Told on a worker which status code came back.</summary>
    public event Action<int>? Answered
    {
        add => _post.Answered += value;
        remove => _post.Answered -= value;
    }

    /// <summary>The id by which the service knows this device.</summary>
    public string AttributionId => deviceId;

    /// <summary>Asks who sent the player here. No advertisement leads to a game for the desktop, so nobody did.</summary>
    public async Task FindConversionData(AppsFlyerConversionHandler conversionHandler)
    {
        await Wait.NextFrame();
        conversionHandler.onConversionDataSuccess("""{ "af_status": "Organic" }""");
    }

    public void SendEvent(string name, IReadOnlyDictionary<string, string>? values) => _post.Send(new JsonObject
    {
        ["appsflyer_id"] = AttributionId,
        ["customer_user_id"] = userId,
        ["eventName"] = name,
        ["eventValue"] = values == null ? "" : JsonSerializer.Serialize(values), // a text inside the text: the service wants it so
        ["eventTime"] = DateTime.UtcNow.ToString("yyyy-MM-dd HH:mm:ss.fff"),
    });
}
