using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Presentation.Cameras;

namespace Talvik.Screens.CombatHud;

/// <summary>Cheers over a foe who had to drop its great blow.</summary>
public sealed class StoppedBlowBanner : CastBanner
{
    private const float HalfWidth = 80;

    /// <summary>Units at the upper edge that stay free.</summary>
    [Authored] private float _topMargin;

    [Authored(Required = true)] private Label _word = null!;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(GreatBlows.ObserveStopped(_combatService).Subscribe(Cheer));
    }

    private void Cheer(Ability blow)
    {
        if (_cameraService.MainCamera is not { } camera || blow.AbilitySource.Stats is not { } foe) return;
        if (ScreenAnchor.FindOverHead(camera.View, foe, _topMargin, HalfWidth) is not { } place) return;
        ((UiRect)Transform).ScreenPosition = place;
        _word.Text = GreatBlows.AnswerTo(blow) == BlowAnswer.Wait ? "Well waited!" : "Stopped!";
        Show(inGameTime: true); // like the opening, whose sign takes its place
    }
}
