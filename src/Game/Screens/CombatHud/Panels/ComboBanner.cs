using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Rendering;
using Engine.Ui;
using R3;
using Talvik.Common.UI;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Calls a combo by its name, at the feet of the first who is struck, and tells how many there were at once. Where a sign asks for something, it is left out.
/// </summary>
public sealed class ComboBanner : CastBanner
{
    /// <summary>Seconds within which combos belong to one blow.</summary>
    private const float AtOnce = 0.6f;

    /// <summary>Units to a louder word.</summary>
    private const float Gap = 4;

    [Authored(Required = true)] private Label _word = null!;

    /// <summary>Units at the lower edge and at the sides that its middle stays out of.</summary>
    [Authored] private float _bottomMargin, _sideMargin;

    /// <summary>Other words, which may come at the same time over somebody near. This one makes way for them.</summary>
    [Authored] private Label[] _louder = [];

    /// <summary>What the player has to read first.</summary>
    [Authored] private UiRect[] _signs = [];

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private StatusEffectCombo? _last;
    private double _begun = double.NegativeInfinity;
    private int _count;
    private Vector2 _place;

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

    /// <summary>After the others have moved and grown.</summary>
    protected override void OnEnabled() => GameLoop.Current.On(FramePhase.Revealing, MakeWay);

    protected override void OnDisabled() => GameLoop.Current.Off(FramePhase.Revealing, MakeWay);

    private void MakeWay()
    {
        var self = (UiRect)Transform;
        self.ScreenPosition = _place;
        foreach (var louder in _louder)
        {
            if (!louder.Object.ActiveInScene) continue;
            Area mine = UIUtils.GetScreenRect(_word), taken = UIUtils.GetScreenRect(louder);
            if (mine.Shared(taken).IsEmpty) continue;
            float gap = Gap * GameScreen.Scale, below = _place.Y + taken.Bottom - mine.Top - gap;
            self.ScreenPosition = _place with { Y = below >= _bottomMargin * GameScreen.Scale ? below : _place.Y + taken.Top - mine.Bottom + gap };
        }
    }

    private void PlaceUnder(BaseStats target)
    {
        if (_cameraService.MainCamera is not { } camera) return;
        var feet = camera.View.ToScreen(target.Transform.Position).AsVector2();
        _place = ScreenAnchor.Clear(feet, _bottomMargin, _sideMargin);
    }
}
