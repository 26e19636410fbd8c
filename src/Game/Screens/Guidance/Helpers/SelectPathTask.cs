using Engine.Content;
using Engine.Streams;
using R3;
using Talvik.Encounters;
using Talvik.Generation;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Screens.Run;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Points at the way into a side path when the doors offer it, until a party has been there.</summary>
public sealed class SelectPathTask : HelperTask
{
    [Authored(Required = true)] private DungeonTheme _theme = null!;

    /// <summary>Goes on helping after the first tap.</summary>
    [Authored] private bool _repeatable = true;

    /// <summary>The finger rests while the path is stronger than this share of the party's power: it must not lead into a defeat.</summary>
    [Authored] private float _highestPower = 1.3f;

    private protected override void Help(CompositeDisposable group) => group.Add(Observable.CombineLatest(
            Container.Resolve<NavigationService>().ObserveNavigationScreenModel(), Container.Resolve<EncounterService>().CurrentEncounter,
            Container.Resolve<IPartyService>().ObservePlayerCharactersDead,
            static (screen, room, dead) => screen == null || dead ? null : room)
        .DelayFrame(1, StreamTime.Delays).Subscribe(room =>
        {
            if (FindButton(room) is { } button) Point(finger => finger.ShowFingerPointer(button.GoButton, () => Choose(button)));
            else Withdraw();
        }));

    private NavigationButtonViewModel? FindButton(EncounterConfig? room) =>
        room?.Transitions.FirstOrDefault(next => next.Theme == _theme) is { } path
            ? Guide.Views<NavigationButtonViewModel>(withInactive: true)
                .Find(button => button.Model is { FirstTimeUnlocked: true } way && way.IsBranch == path.IsBranch && IsSafe(way))
            : null;

    private bool IsSafe(NavigationButtonModel path) => path.PowerLevel <= path.CurrentPowerLevel * _highestPower;

    private void Choose(NavigationButtonViewModel button)
    {
        button.Model?.OnClicked?.Invoke();
        Withdraw();
        if (!_repeatable) ClearDisposables();
    }
}
