using R3;
using Talvik.Hub;
using Talvik.Screens.Hub;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>Shows the way to a screen or a building of the college, from wherever the player is.</summary>
public abstract class AbstractCollegeStep : AbstractPointingStep
{
    internal sealed override bool KnowsTheWay => true;

    private protected static FrontendNavigationService Frontend => Container.Resolve<FrontendNavigationService>();

    private protected IDisposable PointAtTab(FrontEndScreenType screen) => Frontend.ObserveTabViewModel(screen)
        .Select(static tab => (tab as FrontendTabViewModel)?.Button).WhereNotNull().Subscribe(button => Ftue.ShowFingerPointer(button));

    /// <summary>First at the way into the courtyard. The tap unlocks the building if it is ready for that, and opens it if it is unlocked.</summary>
    private protected IDisposable PointAtBuilding(HubBuilding building, Action? afterTap = null)
    {
        var pointing = new CompositeDisposable();
        Frontend.ObserveActiveScreen().Watch(pointing, (screen, group) =>
            group.Add(screen == FrontEndScreenType.Hub ? PointAcrossCourtyard(building, afterTap) : PointAtTab(FrontEndScreenType.Hub)));
        return pointing;
    }

    private IDisposable PointAcrossCourtyard(HubBuilding building, Action? afterTap) =>
        Container.Resolve<HubService>().ObserveHubInteraction(building).Subscribe(interaction =>
        {
            if (interaction?.Mesh is { } renderer) Ftue.ShowFingerPointer(renderer, interaction.StartInteraction + afterTap);
        });
}
