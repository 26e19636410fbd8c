using Engine.Content;
using R3;
using Talvik.Hub;

namespace Talvik.Conditions;

/// <summary>Holds while a building of the courtyard is in exactly this state.</summary>
public sealed class BuildingUnlockedCondition : GameCondition
{
    [Authored] private HubBuilding _hubBuilding;
    [Authored] private HubInteractionState _requiredState = HubInteractionState.ReadyToUnlock;

    public override Observable<bool> ObserveConditionsMet() =>
        Service<HubService>().ObserveBuildingState(_hubBuilding).Select(state => state == _requiredState);
}
