using Engine.Content;
using R3;
using Talvik.Settings;

namespace Talvik.Tutorials;

/// <summary>Points at the auto-play switch until it is tapped, unless auto-play is on already.</summary>
public sealed class EnableAutoPlayTask : HelperTask
{
    /// <summary>Id of the anchor on the switch.</summary>
    [Authored(Required = true, Names = NameKind.Anchor)] private string _autoPlayUiElement = "";

    /// <summary>Asks the setting: a switch that has just appeared does not show it yet.</summary>
    private protected override void Help(CompositeDisposable group) => group.Add(Ftue.ObserveShownUI(_autoPlayUiElement)
        .CombineLatest(Container.Resolve<SettingsService>().ObserveAutoPlayActive(), static (anchor, isOn) => (anchor, isOn))
        .Subscribe(now =>
        {
            if (now.anchor == null) Withdraw();
            else if (now.isOn) ClearDisposables();
            else Point(finger => finger.ShowFingerPointer(now.anchor, ClearDisposables));
        }));
}
