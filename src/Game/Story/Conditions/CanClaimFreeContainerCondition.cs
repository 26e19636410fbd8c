using R3;
using Talvik.Gacha;

namespace Talvik.Conditions;

/// <summary>Holds while the free locker can be opened.</summary>
public sealed class CanClaimFreeContainerCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet() => Service<GachaService>().ObserveFreeCrateClaimable().DistinctUntilChanged();
}
