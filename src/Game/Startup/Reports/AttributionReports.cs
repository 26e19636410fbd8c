using Talvik.Analytics;

namespace Talvik.Reports;

/// <summary>Tells how the player came to the game.</summary>
public sealed class AttributionReports(AnalyticsSender sender, AnalyticsService analyticsService)
{
    /// <param name="data">As the attribution service gives it.</param>
    public void PlayerCame(Dictionary<string, object?>? data)
    {
        string source = Read("media_source") ?? "organic";
        analyticsService.RecordUserParameter("media_source", source, recordOnce: false);
        sender.Send("user_attribution", new()
        {
            ["media_source"] = source,
            ["campaign_id"] = Read("campaign_id") ?? "",
            ["ad_group_id"] = Read("adgroup_id") ?? "",
            ["ad_set_id"] = Read("adset_id") ?? "",
        });

        string? Read(string name) => data?.GetValueOrDefault(name)?.ToString();
    }
}
