using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Hub;
using Talvik.Roster;
using Talvik.Squad;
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

    /// <summary>Shown while a hero can grow, and leads to them.</summary>
    [Authored] private Button? _grow;
    [Authored] private Label? _growText;

    /// <summary>Stands in its place while something waits for a click.</summary>
    [Authored] private Button? _invitation;
    [Authored] private Label? _invitationText;

    [Inject] private readonly FrontendNavigationService _frontendNavigationService = null!;
    [Inject] private readonly WorldSelectionService _worldSelectionService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly SquadService _squadService = null!;

    private Action? _accept;
    private CharacterConfig? _growing;

    protected override void OnStarted()
    {
        OnClick(_playButton, _ => _worldSelectionService.ReturnToLastWorld);
        Keep(_frontendNavigationService.ObserveActiveScreen()
            .Subscribe(screen => Model = screen == FrontEndScreenType.Hub ? new HubScreenModel() : null));
        if (_plan == null || _grow == null || _invitation == null) return;
        Keep(_worldSelectionService.ObservePlan().CombineLatest(_squadService.ObserveWhoCanGrow(),
                _worldSelectionService.ObserveInvitation(), static (plan, growing, invitation) => (plan, growing, invitation))
            .Subscribe(next => ShowNext(next.plan, next.growing, next.invitation)));
        Keep(_grow.Clicked.Where(_ => _growing != null).Subscribe(_ => _characterService.ShowNextGrowth(_growing!)));
        Keep(_invitation.Clicked.Subscribe(_ => _accept?.Invoke()));
    }

    protected override void OnModelChanged() => ShowOrHide();

    /// <summary>
    /// What the squad is after is always told, and one thing to do before. During lessons, when there is no plan, they say what.
    /// </summary>
    private void ShowNext(string plan, CharacterConfig? growing, Invitation? invitation)
    {
        (_plan!.Text, _plan.Object.Parent!.Active) = (plan, plan.Length > 0);
        (_growing, _grow!.Object.Active) = (growing, plan.Length > 0 && invitation == null && growing != null);
        _growText?.Text = growing == null ? "" : _characterService.TellGrowth(growing);
        (_accept, _invitation!.Object.Active) = (invitation?.Accept, invitation != null);
        _invitationText?.Text = invitation?.Text ?? "";
    }
}
