using Engine.Content;
using Engine.Objects;

namespace Talvik.BehaviourHints;

/// <summary>Switches the objects of several hints on and off together.</summary>
public sealed class BehaviourHintGroup : Behaviour
{
    /// <summary>Also takes the hints below this object.</summary>
    [Authored] private bool _discoverChildHintsAutomatically;
    [Authored] private AbstractBehaviourHint[] _hints = [];

    private AbstractBehaviourHint[] _allHints = [];

    protected override void OnCreated() =>
        _allHints = [.. _hints, .. _discoverChildHintsAutomatically ? Object.GetAllBelow<AbstractBehaviourHint>(withInactive: true) : []];

    protected override void OnEnabled() => Switch(true);

    protected override void OnDisabled() => Switch(false);

    private void Switch(bool on)
    {
        foreach (var hint in _allHints) hint.Object.Active = on;
    }
}
