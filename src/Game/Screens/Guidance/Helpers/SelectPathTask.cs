using Engine.Content;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Encounters;
using Talvik.Generation;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Screens.Run;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Points at the way into a side path whenever the doors offer it.</summary>
public sealed class SelectPathTask : HelperTask
{
    [Authored(Required = true)] private DungeonTheme _theme = null!;

    /// <summary>Goes on helping after the first tap.</summary>
    [Authored] private bool _repeatable = true;

    private protected override void Help(CompositeDisposable group) => group.Add(Observable.CombineLatest(
            Container.Resolve<NavigationService>().ObserveNavigationScreenModel(), Container.Resolve<EncounterService>().CurrentEncounter,
            Container.Resolve<IPartyService>().ObservePlayerCharactersDead,
            static (screen, room, dead) => screen == null || dead ? null : room)
        .DelayFrame(1, StreamTime.Delays).Subscribe(room =>
        {
            if (FindButton(room) is { } button) Point(finger => finger.ShowFingerPointer((UiRect)button.Transform, () => Choose(button)));
            else Withdraw();
        }));

    private NavigationButtonViewModel? FindButton(EncounterConfig? room) =>
        room?.Transitions.FirstOrDefault(next => next.Theme == _theme) is { } path
            ? Guide.Views<NavigationButtonViewModel>(withInactive: true).Find(button => button.Model?.IsBranch == path.IsBranch)
            : null;

    private void Choose(NavigationButtonViewModel button)
    {
        button.Model?.OnClicked?.Invoke();
        Withdraw();
        if (!_repeatable) ClearDisposables();
    }
}
