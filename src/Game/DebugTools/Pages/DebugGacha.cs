/*
 * Refreshes the free gacha and adds the cost of a chosen premium container to the inventory. The
 * container list comes from the observed GachaConfig, which refills the dropdown whenever it
 * changes.
 */
using Engine.Injection;
using Talvik.Config;
using Talvik.Gacha;
using Talvik.Inventory;

namespace Talvik.DebugTools.Pages;

public sealed class DebugGacha() : DebugPage("Gacha")
{
    [Inject] private GachaService _gachaService = null!;
    [Inject] private IConfigService _configService = null!;
    [Inject] private InventoryService _inventoryService = null!;

    private PremiumGachaContainerDefinition[] _containers = [];
    private int _containerIndex;

    public void AddContainerCost()
    {
        // The index survives config updates, so it is checked against the current array; this also
        // covers an empty one.
        if (_containerIndex < _containers.Length) _inventoryService.AddItem(_containers[_containerIndex].Cost, updateSave: true);
    }

    protected override void AddRows()
    {
        AddButton("Refresh Free Gacha", _gachaService.DebugRefreshFreeGacha);
        // Starts as a placeholder without a callback; the config stream below supplies names and
        // callback.
        int dropdown = Menu.AddDropdown(PanelId, 0, ["No containers"], null, this, "Container");
        AddButton("Add Container Cost", AddContainerCost);
        Follow(_configService.ObserveConfig<GachaConfig>(), config =>
        {
            _containers = config.Containers ?? [];
            string[] names = _containers.Length == 0 ? ["No containers"] : [.. _containers.Select(container => container.Name)];
            Menu.ConfigureDropdown(dropdown, _containerIndex, names, (_, index) => _containerIndex = index);
        });
    }
}
