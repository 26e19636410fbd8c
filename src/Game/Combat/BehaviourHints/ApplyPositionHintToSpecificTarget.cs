/*
 * Ties one position hint to one receiver for as long as this behaviour is enabled, and swaps
 * either of them at run time through Rebind.
 */
using Engine.Content;
using Engine.Objects;

namespace Talvik.BehaviourHints;

/// <summary>Lets one hint affect one receiver while it is enabled.</summary>
public sealed class ApplyPositionHintToSpecificTarget : Behaviour
{
    [Authored] private PositionHint? _hint;
    [Authored] private PositionHintReceiver? _receiver;

    public void SetHint(PositionHint? hint) => Rebind(hint, _receiver);

    public void SetReceiver(PositionHintReceiver? receiver) => Rebind(_hint, receiver);

    protected override void OnEnabled()
    {
        if (_receiver != null) _hint?.StartAffecting(_receiver);
    }

    protected override void OnDisabled()
    {
        if (_receiver != null) _hint?.StopAffecting(_receiver);
    }

    private void Rebind(PositionHint? hint, PositionHintReceiver? receiver)
    {
        // Releases the old pair while the fields still hold it; after the assignment the old
        // receiver would keep the old hint.
        OnDisabled();
        (_hint, _receiver) = (hint, receiver);
        if (Runs) OnEnabled();
    }
}
