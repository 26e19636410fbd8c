/*
 * Reads the media source and the campaign ids from the attribution data, records the source as a
 * user parameter and sends them together as one event.
 */
using Talvik.Analytics;
using static Talvik.Analytics.AnalyticsConstants;

namespace Talvik.Reports;

/// <summary>Tells how the player came to the game.</summary>
public sealed class AttributionReports(AnalyticsSender sender, AnalyticsService analyticsService)
{
    /// <param name="data">As the attribution service gives it.</param>
    public void PlayerCame(Dictionary<string, object?>? data)
    {
        string source = Read("media_source") ?? "organic";
        analyticsService.RecordUserParameter("media_source", source, recordOnce: false);
        sender.Send(UserAttributionEvent, new()
        {
            [MediaSourceKey] = source,
            [CampaignIdKey] = Read("campaign_id") ?? "",
            [AdGroupIdKey] = Read("adgroup_id") ?? "",
            [AdSetIdKey] = Read("adset_id") ?? "",
        });

        // No data, a missing key and a null value all give null, so that the fallbacks above
        // apply.
        string? Read(string name) => data?.GetValueOrDefault(name)?.ToString();
    }
}
