using Engine.Content;
using Engine.Injection;
using Engine.Loop;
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
    /// <summary>So late a click may still answer the text that stood there before.</summary>
    private const double ReactionSeconds = 0.7;

    /// <summary>Leads back to the realm visited last.</summary>
    [Authored] private Button? _playButton;

    /// <summary>Says what the squad is out for, and what the player was doing there. Their parent is hidden with them.</summary>
    [Authored] private Label? _aim;
    [Authored] private Label? _plan;

    /// <summary>Shown while there is something to do before the next run, and leads there.</summary>
    [Authored] private Button? _next;
    [Authored] private Label? _nextText;

    /// <summary>Stands in its place while something waits for a click.</summary>
    [Authored] private Button? _invitation;
    [Authored] private Label? _invitationText;

    [Inject] private readonly FrontendNavigationService _frontendNavigationService = null!;
    [Inject] private readonly WorldSelectionService _worldSelectionService = null!;
    [Inject] private readonly NextStepService _nextStepService = null!;

    protected override void OnStarted()
    {
        OnClick(_playButton, _ => _worldSelectionService.ReturnToLastWorld);
        Keep(_frontendNavigationService.ObserveActiveScreen()
            .Subscribe(screen => Model = screen == FrontEndScreenType.Hub ? new HubScreenModel() : null));
        if (_plan != null) Keep(_worldSelectionService.ObservePlan().Subscribe(ShowPlan));
        Follow(_nextStepService.ObserveNextStep(), _next, _nextText);
        Follow(_nextStepService.ObserveInvitation(), _invitation, _invitationText);
    }

    protected override void OnModelChanged() => ShowOrHide();

    /// <summary>None during lessons, which say themselves what to do.</summary>
    private void ShowPlan(Plan? plan)
    {
        (_plan!.Text, _plan.Object.Parent!.Active) = (plan?.Quest ?? "", plan != null);
        _aim?.Text = plan?.Aim ?? "";
    }

    /// <summary>Whoever clicks just after the text has changed gets what they read.</summary>
    private void Follow(Observable<Invitation?> calls, Button? button, Label? text)
    {
        if (button == null) return;
        Invitation? call = null, read = null;
        double changed = double.NegativeInfinity;
        Keep(calls.Subscribe(next =>
        {
            if (next?.Text != call?.Text) (read, changed) = (call, GameTime.RealSeconds);
            (call, button.Object.Active) = (next, next != null);
            text?.Text = next?.Text ?? "";
        }));
        Keep(button.Clicked.Subscribe(_ => (GameTime.RealSeconds - changed < ReactionSeconds ? read ?? call : call)?.Accept()));
    }
}
