/*
 * Gives the hub's building locks, shop and tower trials their debug controls. The tower trials
 * switch starts from the hub service's value, the shop switch from a fixed true.
 */
using Engine.Injection;
using Talvik.Hub;

namespace Talvik.DebugTools.Pages;

public sealed class DebugHub() : DebugPage("Hub")
{
    [Inject] private FrontendNavigationService _frontendNavigationService = null!;
    [Inject] private HubService _hubService = null!;

    protected override void AddRows()
    {
        AddButton("Lock buildings", _hubService.DebugClearLockedBuildings);
        AddToggle("Enable Shop", true, _frontendNavigationService.SetShopEnabled);
        AddToggle("Enable Tower Trials", _hubService.TowerTrialsEnabled, _hubService.DebugSetTowerTrialsEnabled);
    }
}
