using Engine.Injection;
using Talvik.Chests;
using Talvik.Encounters;

namespace Talvik.TowerTrials;

/// <summary>The room loop of one floor of the tower: no timer, no revive, and no realm's progress.</summary>
public sealed class TowerTrialsHandler : RoomLoop
{
    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly TowerTrialsService _towerTrialsService = null!;

    protected override bool LeavesFirstRoomByPortal => true;

    protected override void OnEnded(bool cleared)
    {
        _chestService.ShowDungeonResult(_ => ReturnToHub());
        _towerTrialsService.CompleteTrial(cleared);
    }
}
