using R3;
using Talvik.Common.Data;
using Talvik.Files;

namespace Talvik.Analytics;

/// <summary>The player's id for analytics, made at the first start and kept on this device.</summary>
public static class AnalyticsULID
{
    private const string Key = "Talvik.Analytics.ULID";

    public static Observable<AnalyticsID> GetULID(PlayerSettings playerSettings)
    {
        string id = playerSettings.GetString(Key);
        if (id.Length > 0) return Observable.Return(new AnalyticsID(id, UserReturningState.Returning));
        playerSettings.SetString(Key, id = ULIDGenerator.GenerateULID());
        return Observable.Return(new AnalyticsID(id, UserReturningState.New));
    }

    /// <summary>When the id was made; the default date for a text that is no valid id.</summary>
    public static DateTime ULIDTimestamp(AnalyticsID id) => ULIDGenerator.Unmarshal(id.ID, out _, out var made) ? made : default;

    public static class ULIDGenerator
    {
        public static string GenerateULID() => Ulid.NewUlid().ToString();

        /// <param name="timestamp">Milliseconds since 1970.</param>
        public static bool Unmarshal(string text, out long timestamp, out DateTime made)
        {
            bool valid = Ulid.TryParse(text, out var ulid);
            timestamp = ulid.TimeStamp;
            made = DateTime.UnixEpoch.AddMilliseconds(timestamp);
            return valid;
        }
    }
}
