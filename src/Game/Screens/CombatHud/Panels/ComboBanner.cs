using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

/// <summary>Calls a combo by its name, at the feet of the first who is struck, and tells how many there were at once.</summary>
public sealed class ComboBanner : CastBanner
{
    /// <summary>Seconds within which combos belong to one blow.</summary>
    private const float AtOnce = 0.6f;

    [Authored(Required = true)] private Label _word = null!;

    /// <summary>Units at the lower edge and at the sides that its middle stays out of.</summary>
    [Authored] private float _bottomMargin, _sideMargin;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private StatusEffectCombo? _last;
    private double _begun = double.NegativeInfinity;
    private int _count;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_combatService.OnCombo.Subscribe(news =>
        {
            bool goesOn = news.Combo == _last && GameTime.Seconds - _begun < AtOnce;
            _count = goesOn ? _count + 1 : 1;
            _word.Text = _count > 1 ? $"{news.Combo.EffectName} x{_count}" : news.Combo.EffectName;
            if (goesOn) return;
            (_last, _begun) = (news.Combo, GameTime.Seconds);
            PlaceUnder(news.Target);
            Show(inGameTime: true);
        }));
    }

    private void PlaceUnder(BaseStats target)
    {
        if (_cameraService.MainCamera is not { } camera) return;
        var feet = camera.View.ToScreen(target.Transform.Position);
        float side = _sideMargin * GameScreen.Scale;
        ((UiRect)Transform).ScreenPosition =
            new Vector2(Math.Clamp(feet.X, side, GameScreen.Width - side), MathF.Max(feet.Y, _bottomMargin * GameScreen.Scale));
    }
}
