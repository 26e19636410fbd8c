using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Presentation.Cameras;

namespace Talvik.Screens.CombatHud;

/// <summary>Cheers over a foe who had to drop its great blow, or scolds over one who had better been left alone.</summary>
public sealed class StoppedBlowBanner : CastBanner
{
    private const float HalfWidth = 80;

    /// <summary>Units at the upper edge that stay free.</summary>
    [Authored] private float _topMargin;

    [Authored(Required = true)] private Label _word = null!;

    /// <summary>It is the one that scolds.</summary>
    [Authored] private bool _scolds;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_scolds
            ? GreatBlows.ObserveProvoked(_combatService).Subscribe(blow => Show(blow, "Too soon!"))
            : GreatBlows.ObserveStopped(_combatService).Where(IsEarned)
                .Subscribe(blow => Show(blow, GreatBlows.AnswerTo(blow) == BlowAnswer.Wait ? "Well waited!" : GreatBlows.WasStoppedLate(blow) ? "Perfect!" : "Stopped!")));
    }

    private bool IsEarned(Ability blow) => _partyService.LocalPlayerPartyValue is { } party && GreatBlows.IsPlayersMerit(blow, party);

    private void Show(Ability blow, string word)
    {
        if (_cameraService.MainCamera is not { } camera || blow.AbilitySource.Stats is not { } foe) return;
        if (ScreenAnchor.FindOverHead(camera.View, foe, _topMargin, HalfWidth) is not { } place) return;
        ((UiRect)Transform).ScreenPosition = place;
        _word.Text = word;
        Show(inGameTime: true); // like the opening, whose sign takes its place
    }
}
