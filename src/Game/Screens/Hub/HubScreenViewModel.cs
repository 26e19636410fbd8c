using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Hub;
using Talvik.UI;

namespace Talvik.Screens.Hub;

/// <summary>What lies over the courtyard while no other tab is open.</summary>
public sealed class HubScreenViewModel : AbstractViewModel<HubScreenModel>
{
    /// <summary>Leads to the realms.</summary>
    [Authored] private Button? _playButton;

    [Inject] private readonly FrontendNavigationService _frontendNavigationService = null!;

    protected override void OnStarted()
    {
        OnClick(_playButton, _ => () => _frontendNavigationService.OpenScreen(FrontEndScreenType.Dungeons));
        Keep(_frontendNavigationService.ObserveActiveScreen()
            .Subscribe(screen => Model = screen == FrontEndScreenType.Hub ? new HubScreenModel() : null));
    }

    protected override void OnModelChanged() => ShowOrHide();
}
