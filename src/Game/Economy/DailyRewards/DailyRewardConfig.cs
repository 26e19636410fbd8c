using Engine.Content;
using Talvik.Inventory;
using Talvik.Tutorials;

namespace Talvik.DailyRewards;

/// <summary>The round of gifts for coming back, one a day.</summary>
public sealed class DailyRewardConfig : Asset
{
    /// <summary>The gifts begin when this lesson is completed.</summary>
    public TutorialDefinition? UnlockAfter;

    /// <summary>The days of the round, in the order in which the calendar shows them.</summary>
    public List<DailyReward> Rewards = [];
}

public sealed class DailyReward
{
    /// <summary>The day's position in the round, counted from 0.</summary>
    [Authored(Min = 0)] public int Day;
    public List<ItemQuantity> Items = [];
}
