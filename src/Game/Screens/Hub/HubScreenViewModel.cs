using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Hub;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Hub;

/// <summary>What lies over the courtyard while no other tab is open.</summary>
public sealed class HubScreenViewModel : AbstractViewModel<HubScreenModel>
{
    /// <summary>Leads back to the realm visited last.</summary>
    [Authored] private Button? _playButton;

    /// <summary>Says what the player was doing there. Its parent is hidden with it.</summary>
    [Authored] private Label? _plan;

    [Inject] private readonly FrontendNavigationService _frontendNavigationService = null!;
    [Inject] private readonly WorldSelectionService _worldSelectionService = null!;

    protected override void OnStarted()
    {
        OnClick(_playButton, _ => _worldSelectionService.ReturnToLastWorld);
        Keep(_frontendNavigationService.ObserveActiveScreen()
            .Subscribe(screen => Model = screen == FrontEndScreenType.Hub ? new HubScreenModel() : null));
        if (_plan != null) Keep(_worldSelectionService.ObservePlan().Subscribe(ShowPlan));
    }

    protected override void OnModelChanged() => ShowOrHide();

    private void ShowPlan(string plan) => (_plan!.Text, _plan.Object.Parent!.Active) = (plan, plan.Length > 0);
}
