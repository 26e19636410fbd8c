using Talvik.Hints;

namespace Talvik.Rewards;

/// <summary>Everything that an award has brought.</summary>
public sealed class RewardSummaryModel : RewardScreenModel
{
    /// <summary>False after a lost run.</summary>
    public bool Cleared;

    /// <summary>What the player has done for it.</summary>
    public string Reason = "";
    public List<RewardItemModel> Rewards = [];

    /// <summary>Who can grow by what the player has now. Empty if nobody can, or if it is not the time for it.</summary>
    public string GrowText = "";
    public Action? GrowClicked;

    /// <summary>Shown after a lost run.</summary>
    public List<HintModel> Hints = [];

    /// <summary>None if no experience was gained.</summary>
    public PlayerXpRewardModel? XpReward;
}
