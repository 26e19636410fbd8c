using Engine.Content;
using R3;

namespace Talvik.Tutorials;

/// <summary>Points at an anchor whenever it can be seen, until it is tapped once.</summary>
public sealed class TapUIButtonTask : HelperTask
{
    /// <summary>Id of the anchor.</summary>
    [Authored(Required = true, Names = NameKind.Anchor)] private string _uiElementName = "";

    private protected override void Help(CompositeDisposable group) => group.Add(Ftue.ObserveShownUI(_uiElementName).Subscribe(anchor =>
    {
        if (anchor == null) Withdraw();
        else Point(finger => finger.ShowFingerPointer(anchor, ClearDisposables));
    }));
}
