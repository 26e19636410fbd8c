namespace Talvik.DailyRewards;

public sealed class DailyRewardSaveData
{
    /// <summary>The day reached in the round of rewards.</summary>
    public int CurrentDay;
    public DateTime LastRewardClaimed;
}
