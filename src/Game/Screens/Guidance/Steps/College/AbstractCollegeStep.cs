using R3;
using Talvik.Hub;
using Talvik.Screens.Hub;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>Shows the way to a screen or a building of the college, from wherever the player is.</summary>
public abstract class AbstractCollegeStep : AbstractPointingStep
{
    /// <summary>Seconds in which the player sees a building being unlocked before it opens.</summary>
    private const float UnlockSeen = 0.8f;

    internal sealed override bool KnowsTheWay => true;

    private protected static FrontendNavigationService Frontend => Container.Resolve<FrontendNavigationService>();

    private protected IDisposable PointAtTab(FrontEndScreenType screen) => Frontend.ObserveTabViewModel(screen)
        .Select(static tab => (tab as FrontendTabViewModel)?.Button).WhereNotNull().Subscribe(button => Ftue.ShowFingerPointer(button));

    /// <summary>First at the way into the courtyard. The tap opens the building, and first unlocks it if it is ready for that.</summary>
    private protected IDisposable PointAtBuilding(HubBuilding building, Action? afterTap = null)
    {
        var pointing = new CompositeDisposable();
        Frontend.ObserveActiveScreen().Watch(pointing, (screen, group) =>
            group.Add(screen == FrontEndScreenType.Hub ? PointAcrossCourtyard(building, afterTap) : PointAtTab(FrontEndScreenType.Hub)));
        return pointing;
    }

    private IDisposable PointAcrossCourtyard(HubBuilding building, Action? afterTap)
    {
        var pointing = new CompositeDisposable();
        Container.Resolve<HubService>().ObserveHubInteraction(building).Watch(pointing, (interaction, group) =>
        {
            if (interaction?.Mesh is { } renderer) Ftue.ShowFingerPointer(renderer, (() => Enter(interaction, group)) + afterTap);
        });
        return pointing;
    }

    private static void Enter(HubInteraction building, CompositeDisposable group)
    {
        bool isNew = building.InteractionState == HubInteractionState.ReadyToUnlock;
        building.StartInteraction();
        if (isNew) group.Add(Observable.Timer(TimeSpan.FromSeconds(UnlockSeen)).Subscribe(_ => building.StartInteraction()));
    }
}
