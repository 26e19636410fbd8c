/*
 * Wraps each event in a JSON body and queues it on an AnalyticsPost, so callers don't wait for the
 * net. Plain events and changes of user properties both end in Send, which adds the ids, the
 * session and the key.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Talvik.Analytics;

/// <summary>Talks to the Amplitude service over the net.</summary>
internal sealed class AmplitudeClient(Uri serverUrl, string apiKey, string userId, string deviceId)
{
    private readonly AnalyticsPost _post = new(serverUrl);
    /// <summary>
    /// Taken once, so that events from the same client share a session.
    /// </summary>
    private readonly long _session = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    public void LogEvent(string name, IReadOnlyDictionary<string, string>? properties) =>
        Send(name, "event_properties", properties == null ? null : JsonSerializer.SerializeToNode(properties));

    public void SetUserProperty(string name, object value) => Identify("$set", name, value);

    /// <summary>The first value ever set stays.</summary>
    public void SetOnceUserProperty(string name, object value) => Identify("$setOnce", name, value);

    /// <summary>
    /// A property change travels as an event of its own: setting "level" to 5 sends user_properties
    /// with { "$set": { "level": 5 } }.
    /// </summary>
    private void Identify(string operation, string name, object value) =>
        Send("$identify", "user_properties",
            new JsonObject { [operation] = new JsonObject { [name] = JsonSerializer.SerializeToNode(value) } });

    private void Send(string type, string detailName, JsonNode? details)
    {
        // The time is read here, before queueing, so a wait in the queue doesn't shift it.
        var entry = new JsonObject
        {
            ["event_type"] = type,
            ["user_id"] = userId,
            ["device_id"] = deviceId,
            ["session_id"] = _session,
            ["time"] = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds(),
        };
        if (details != null) entry[detailName] = details;
        _post.Send(new JsonObject { ["api_key"] = apiKey, ["events"] = new JsonArray(entry) });
    }
}
