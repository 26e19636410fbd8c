/*
 * Wraps a toggle for the debug menu, exposing its state and handing its change stream to the base
 * class for Handle to subscribe to.
 */
using Engine.Content;
using Engine.Ui;
using R3;

namespace Talvik.DebugTools.Menu;

public sealed class DebugUIToggleBehaviour : DebugUIControl<bool>
{
    [Authored(Required = true)] private Toggle _toggle = null!;

    public Toggle Toggle => _toggle;
    public bool Toggled { get => _toggle.On; set => _toggle.On = value; }
    public bool Interactable { set => _toggle.Interactable = value; }

    protected override Observable<bool> Changes => _toggle.Changed;
}
