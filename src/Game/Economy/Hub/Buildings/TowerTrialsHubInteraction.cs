/*
 * Answers a click on the unlocked building with the trials screen or, if
 * HubService.TowerTrialsEnabled is false at that moment, with the end-of-game popup.
 */
using Engine.Injection;
using Talvik.TowerTrials;
using Talvik.Tutorials;

namespace Talvik.Hub;

/// <summary>The clock tower.</summary>
public sealed class TowerTrialsHubInteraction : FeatureHubInteraction
{
    [Inject] private readonly TowerTrialsService _towerTrialsService = null!;
    [Inject] private readonly FtueService _ftueService = null!;

    public override void Interact()
    {
        if (HubService.TowerTrialsEnabled) _towerTrialsService.ShowTowerTrialsScreen(true);
        else _ftueService.ShowEndGamePopup();
    }
}
