/*
 * Translates typed calls from other features into an event name and a dictionary of values, and
 * hands both to AnalyticsSender. The sender looks up the template, takes from the dictionary what
 * that template asks for, and has the parameter cache supply the rest. Nothing is kept between
 * calls, so they may come in any order, but events sent before AnalyticsService is started are
 * dropped.
 */
using static Talvik.Analytics.AnalyticsConstants;

namespace Talvik.Analytics;

/// <summary>What other features report at moments of their own.</summary>
public sealed class AnalyticsEventService(AnalyticsSender sender)
{
    /// <summary>How long a part of a start or of a change of scenes took, in milliseconds.</summary>
    public void SendAppLoadingAction(string action, string phase, int phaseTime, int totalTime, bool isFirstBoot) =>
        sender.Send(AppLoadingTimesEvent, new()
        {
            [LoadingProcessKey] = action,
            [PhaseCompletedKey] = phase,
            [PhaseTimeKey] = phaseTime,
            [LoadingTotalTimeKey] = totalTime,
            [IsFirstOpenKey] = isFirstBoot,
        });

    /// <summary>What is not known is left out.</summary>
    public void SendDevicePerformanceAction(string deviceId, string deviceModel, int timeMeasured, string gameContext, int fpsRate,
        string? networkType, int? memorySystem, int? memoryGPU, int? memoryGC, int? batteryLevel, int? temperature)
    {
        // These five are stored whatever their value, so a frame rate of 0 is sent as 0.
        var values = new Dictionary<string, object?>
        {
            [DeviceIdKey] = deviceId,
            [DeviceModelKey] = deviceModel,
            [TimeMeasuredKey] = timeMeasured,
            [GameContextKey] = gameContext,
            [FpsRateKey] = fpsRate,
        };
        AddKnown(NetworkTypeKey, networkType);
        AddKnown(MemorySystemKey, memorySystem);
        AddKnown(MemoryGpuKey, memoryGPU);
        AddKnown(MemoryGcKey, memoryGC);
        AddKnown(BatteryLevelKey, batteryLevel);
        AddKnown(TemperatureKey, temperature);
        sender.Send(DevicePerformanceEvent, values);

        // A null stored here would count as the sender's value and be sent as null. With the name
        // absent, the parameter cache is asked if the template wants it. A battery level of 0 is
        // not null and is kept.
        void AddKnown(string name, object? value)
        {
            if (value != null) values[name] = value;
        }
    }

    public void SendDailyChallengesAssigned(string[] challengeIDs) =>
        sender.Send(DailyChallengesAssignedEvent, new() { [DailyChallengeIdsKey] = challengeIDs });

    /// <param name="action">"completed" or "claimed".</param>
    public void SendDailyChallengeAction(string challengeId, string action) =>
        sender.Send(DailyChallengeEvent, new() { [DailyChallengeIdKey] = challengeId, [DailyChallengeActionKey] = action });

    public void SendDailyRewardClaimed(int day) => sender.Send(DailyRewardEvent, new() { [DailyRewardDayKey] = day });
}
