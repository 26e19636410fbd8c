/*
 * Shows one switch for saving; the service's stream then sets it to the real state without calling
 * the change handler.
 */
using Engine.Injection;
using Talvik.Saves;

namespace Talvik.DebugTools.Pages;

public sealed class DebugSaves() : DebugPage("Saves")
{
    [Inject] private SaveService _saveService = null!;

    protected override void AddRows()
    {
        int toggle = AddToggle("Enable Saves", false, _saveService.SetSavesEnabled);
        Follow(_saveService.ObserveSavesEnabled, isOn => Menu.ConfigureToggle(toggle, isOn, notify: false));
    }
}
