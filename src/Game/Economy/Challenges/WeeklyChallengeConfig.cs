using Engine.Content;
using Engine.Ui;
using Talvik.Inventory;

namespace Talvik.Challenges;

/// <summary>When a new week begins, and what its claimed challenges earn.</summary>
public sealed class WeeklyChallengeConfig : Asset
{
    public DayOfWeek ResetDay;

    /// <summary>Hour of the weekly reset, in UTC.</summary>
    [Authored(Min = 0, Max = 23)] public int ResetHour;
    [Authored(Min = 0, Max = 59)] public int ResetMinute;

    /// <summary>The prizes of a week, by rising target.</summary>
    public List<WeeklyChallengeStageConfig> Stages = [];
}

public sealed class WeeklyChallengeStageConfig
{
    public Sprite? Icon;

    /// <summary>What opens before the player when the stage is claimed.</summary>
    [Authored(Required = true)] public Template ChestVisual = null!;

    /// <summary>How many daily challenges have to be claimed in the week.</summary>
    public int Target;
    public List<ItemQuantity> Rewards = [];
}
