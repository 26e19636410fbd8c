using Engine.Injection;
using Talvik.Encounters;

namespace Talvik.TowerTrials;

/// <summary>The room loop of one floor of the tower: no timer, no revive, and no realm's progress.</summary>
public sealed class TowerTrialsHandler : RoomLoop
{
    [Inject] private readonly TowerTrialsService _towerTrialsService = null!;

    protected override bool LeavesFirstRoomByPortal => true;

    protected override async Task End(bool cleared)
    {
        _towerTrialsService.CompleteTrial(cleared);
        await ShowResult();
        ReturnToHub();
    }
}
