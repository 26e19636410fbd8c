namespace Talvik.Analytics;

/// <summary>What other features report at moments of their own.</summary>
public sealed class AnalyticsEventService(AnalyticsSender sender)
{
    /// <summary>How long a part of a start or of a change of scenes took, in milliseconds.</summary>
    public void SendAppLoadingAction(string action, string phase, int phaseTime, int totalTime, bool isFirstBoot) => sender.Send("app_loading_times", new()
    {
        ["loading_process"] = action,
        ["phase_completed"] = phase,
        ["phase_time"] = phaseTime,
        ["loading_total_time"] = totalTime,
        ["is_first_open"] = isFirstBoot,
    });

    /// <summary>What is not known is left out.</summary>
    public void SendDevicePerformanceAction(string deviceId, string deviceModel, int timeMeasured, string gameContext, int fpsRate,
        string? networkType, int? memorySystem, int? memoryGPU, int? memoryGC, int? batteryLevel, int? temperature)
    {
        var values = new Dictionary<string, object?>
        {
            ["device_id"] = deviceId,
            ["device_model"] = deviceModel,
            ["time_measured"] = timeMeasured,
            ["game_context"] = gameContext,
            ["fps_rate"] = fpsRate,
        };
        AddKnown("network_type", networkType);
        AddKnown("memory_system", memorySystem);
        AddKnown("memory_gpu", memoryGPU);
        AddKnown("memory_gc", memoryGC);
        AddKnown("battery_level", batteryLevel);
        AddKnown("temperature", temperature);
        sender.Send("device_performance", values);

        void AddKnown(string name, object? value)
        {
            if (value != null) values[name] = value;
        }
    }

    public void SendDailyChallengesAssigned(string[] challengeIDs) => sender.Send("daily_challenges_assigned", new() { ["daily_challenge_ids"] = challengeIDs });

    /// <param name="action">"completed" or "claimed".</param>
    public void SendDailyChallengeAction(string challengeId, string action) =>
        sender.Send("daily_challenge", new() { ["daily_challenge_id"] = challengeId, ["daily_challenge_action"] = action });

    public void SendDailyRewardClaimed(int day) => sender.Send("daily_reward", new() { ["daily_reward_day"] = day });
}
