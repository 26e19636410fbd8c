using Talvik.Inventory;

namespace Talvik.DailyRewards;

/// <summary>The calendar of daily gifts.</summary>
public sealed class DailyRewardScreenModel
{
    public DateTime NextRewardAvailable;
    public List<DailyRewardModel> Rewards = [];
    public Action? OnCloseClicked;
}

/// <summary>One day of the calendar.</summary>
public sealed class DailyRewardModel
{
    public int Day;

    /// <summary>The day that is claimed next.</summary>
    public int CurrentDay;
    public List<ItemQuantityModel> DailyRewardItems = [];
    public DateTime NextAvailableTime;
    public Action? OnClaim;

    public bool IsDue(DateTime now) => Day == CurrentDay && now >= NextAvailableTime;
}
