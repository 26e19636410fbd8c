using Engine.Content;
using R3;

namespace Talvik.Tutorials;

/// <summary>Points at the auto-play switch until it is tapped, unless it is on already.</summary>
public sealed class EnableAutoPlayTask : HelperTask
{
    /// <summary>Id of the anchor on the switch.</summary>
    [Authored(Required = true, Names = NameKind.Anchor)] private string _autoPlayUiElement = "";

    private protected override void Help(CompositeDisposable group) => group.Add(Ftue.ObserveShownUI(_autoPlayUiElement).Subscribe(anchor =>
    {
        if (anchor == null) Withdraw();
        else if (anchor.Toggle is not { On: false }) ClearDisposables();
        else Point(finger => finger.ShowFingerPointer(anchor, ClearDisposables));
    }));
}
