using R3;
using Talvik.Hub;
using Talvik.Screens.Hub;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>A step that may have to show the way through the college: to a tab, or to a building.</summary>
public abstract class AbstractCollegeStep : AbstractPointingStep
{
    private protected static FrontendNavigationService Frontend => Container.Resolve<FrontendNavigationService>();

    private protected IDisposable PointAtTab(FrontEndScreenType screen) => Frontend.ObserveTabViewModel(screen)
        .Select(static tab => (tab as FrontendTabViewModel)?.Button).WhereNotNull().Subscribe(button => Ftue.ShowFingerPointer(button));

    /// <summary>The tap unlocks the building if it is ready for that, and opens it if it is unlocked.</summary>
    private protected IDisposable PointAtBuilding(HubBuilding building, Action? afterTap = null) =>
        Container.Resolve<HubService>().ObserveHubInteraction(building).Subscribe(interaction =>
        {
            if (interaction?.Mesh is { } renderer) Ftue.ShowFingerPointer(renderer, interaction.StartInteraction + afterTap);
        });
}
