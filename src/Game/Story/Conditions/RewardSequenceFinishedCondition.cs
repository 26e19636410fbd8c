using R3;
using Talvik.Gacha;
using Talvik.Rewards;
using Talvik.Run;

namespace Talvik.Conditions;

/// <summary>Holds while neither a locker's rewards nor any others are being shown, nor a realm's new level.</summary>
public sealed class RewardSequenceFinishedCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet() => Service<GachaService>().ObserveRewardSequenceInProgress()
        .CombineLatest(Service<RewardService>().ObserveRewardSequenceInProgress(), Service<DungeonService>().ObserveTellingLevelUp(),
            static (locker, rewards, level) => !locker && !rewards && !level)
        .DistinctUntilChanged();
}
