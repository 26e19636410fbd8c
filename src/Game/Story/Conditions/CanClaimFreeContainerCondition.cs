using R3;
using Talvik.Gacha;
using Talvik.Hub;

namespace Talvik.Conditions;

/// <summary>Holds while the free locker can be opened: after a few early defeats the hall itself may still be locked.</summary>
public sealed class CanClaimFreeContainerCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet() => Service<GachaService>().ObserveFreeCrateClaimable()
        .CombineLatest(Service<HubService>().ObserveBuildingState(HubBuilding.Gacha),
            static (isFree, hall) => isFree && hall != HubInteractionState.Locked)
        .DistinctUntilChanged();
}
