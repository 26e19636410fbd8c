using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Hub;
using Talvik.Tutorials;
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

    /// <summary>Stands in the plan's place while something waits for a click.</summary>
    [Authored] private Button? _invitation;
    [Authored] private Label? _invitationText;

    [Inject] private readonly FrontendNavigationService _frontendNavigationService = null!;
    [Inject] private readonly WorldSelectionService _worldSelectionService = null!;

    private Action? _accept;

    protected override void OnStarted()
    {
        OnClick(_playButton, _ => _worldSelectionService.ReturnToLastWorld);
        Keep(_frontendNavigationService.ObserveActiveScreen()
            .Subscribe(screen => Model = screen == FrontEndScreenType.Hub ? new HubScreenModel() : null));
        if (_plan == null || _invitation == null) return;
        Keep(_worldSelectionService.ObservePlan().CombineLatest(_worldSelectionService.ObserveInvitation(), static (plan, invitation) => (plan, invitation))
            .Subscribe(next => ShowNext(next.plan, next.invitation)));
        Keep(_invitation.Clicked.Subscribe(_ => _accept?.Invoke()));
    }

    protected override void OnModelChanged() => ShowOrHide();

    private void ShowNext(string plan, Invitation? invitation)
    {
        (_plan!.Text, _plan.Object.Parent!.Active) = (plan, plan.Length > 0 && invitation == null);
        (_accept, _invitation!.Object.Active) = (invitation?.Accept, invitation != null);
        _invitationText?.Text = invitation?.Text ?? "";
    }
}
