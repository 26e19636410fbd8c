using Talvik.Summons;

namespace Talvik.Rewards;

/// <summary>A summon that has just been won.</summary>
public sealed class SummonUnlockedScreenModel : RewardScreenModel
{
    public required CommonSummonInfoModel CommonSummonModel;
}
