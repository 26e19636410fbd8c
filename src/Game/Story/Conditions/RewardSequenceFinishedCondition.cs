using R3;
using Talvik.Gacha;
using Talvik.Rewards;

namespace Talvik.Conditions;

/// <summary>Holds while neither a locker's rewards nor any others are being shown.</summary>
public sealed class RewardSequenceFinishedCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet() => Service<GachaService>().ObserveRewardSequenceInProgress()
        .CombineLatest(Service<RewardService>().ObserveRewardSequenceInProgress(), static (locker, rewards) => !locker && !rewards)
        .DistinctUntilChanged();
}
