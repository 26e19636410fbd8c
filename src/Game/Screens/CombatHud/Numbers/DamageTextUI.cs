using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Tween;
using Talvik.Common.UI;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Presentation.Entities;

namespace Talvik.Screens.CombatHud;

/// <summary>One damage or heal number, which flies up from its target.</summary>
public sealed class DamageTextUI : Behaviour
{
    /// <summary>Of a body that the flights of the texts are made for, in metres.</summary>
    private const float UsualRadius = 0.7f;

    public const string BLOCK = "Block", SHIELD = "Shield";

    /// <summary>The tags of the tweens in both collections.</summary>
    public const string REGULAR_DAMAGE = "RegularDamage", EFFECTIVE_DAMAGE = "EffectiveDamage", INEFFECTIVE_DAMAGE = "InffectiveDamage",
        CRITICAL_DAMAGE = "CriticalDamage", HEAL = "Heal", STATUS_EFFECT_DAMAGE = "StatusEffect", AVOID_DAMAGE = "AvoidDamage";

    /// <summary>How texts move over foes.</summary>
    [Authored, TweenerCollection.Validate(REGULAR_DAMAGE, EFFECTIVE_DAMAGE, INEFFECTIVE_DAMAGE,
        CRITICAL_DAMAGE, HEAL, STATUS_EFFECT_DAMAGE, AVOID_DAMAGE)]
    private TweenerCollection _enemyTweenCollection = new();

    /// <summary>How texts move over the player's own side.</summary>
    [Authored, TweenerCollection.Validate(REGULAR_DAMAGE, EFFECTIVE_DAMAGE, INEFFECTIVE_DAMAGE,
        CRITICAL_DAMAGE, HEAL, STATUS_EFFECT_DAMAGE, AVOID_DAMAGE)]
    private TweenerCollection _playerTweenCollection = new();

    /// <summary>Moves texts by the two collections. When off, it uses the three flights below.</summary>
    [Authored] private bool _useTweener = true;
    [Authored] private AbstractTweener? _flyLeftAnimationClip;
    [Authored] private AbstractTweener? _flyRightAnimationClip;
    [Authored] private AbstractTweener? _flyUpAnimationClip;
    [Authored(Required = true)] private Label _textObject = null!;

    /// <summary>Holds all that is seen of the text, and is hidden while its target is outside the picture.</summary>
    [Authored(Required = true)] private SceneObject _body = null!;

    /// <summary>Icon of the status effect that deals the damage.</summary>
    [Authored] private Image? _statusEffectImage;

    /// <summary>Units at the upper edge that stay free, as for the bar that it rises to.</summary>
    [Authored] private float _topMargin = 110;

    /// <summary>Units at the lower edge that the text's end stays above, so that its whole way is clear of the heroes' panels.</summary>
    [Authored] private float _bottomMargin = 315;

    /// <summary>Units from the target's place to the middle of the text, which rises beside it and stays clear of the left and right edge.</summary>
    [Authored] private float _sideMargin = 72;

    [Inject] private readonly DamageDisplayConfig _damageDisplayConfig = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private readonly SerialDisposable _tweenDisposable = new();
    private readonly FreePlace _free = new();
    private TextLook _defaultPreset = null!;
    private PowerBracketFontSize _powerBracketFontSize;
    private Transform? _target;

    /// <summary>Metres to the right of the target. A great foe's numbers rise along its back too, not over its face.</summary>
    private float _aside;

    /// <summary>The text makes way for all that stands in it.</summary>
    public ReadingOrder? Order { get; set; }

    /// <param name="powerBracketFontSize">The font sizes, which the text keeps for its whole life.</param>
    public void Init(PowerBracketFontSize powerBracketFontSize)
    {
        _powerBracketFontSize = powerBracketFontSize;
        _defaultPreset = _textObject.Style;
    }

    /// <param name="onComplete">Called once, when nothing is to be seen any more.</param>
    public void ShowText(HealthChangedEvent change, Action onComplete)
    {
        _free.Begin();
        if (change.Target.IsDestroyed) // while the text waited for its turn
        {
            Finish(onComplete);
            return;
        }
        _target = change.Target.HealthBarPosition;
        bool isPlayer = change.Target.GetAllegiance()?.IsPlayerAllegiance != false;
        _aside = isPlayer ? 0 : MathF.Max(0, (change.Target.Object.Get<CharacterMovement>()?.Radius ?? 0) - UsualRadius);
        var wording = DamageWording.Of(change, isPlayer, _damageDisplayConfig, _powerBracketFontSize);
        Write(wording, change.Source.StatusEffect?.EffectIcon);
        Order?.Add(_textObject);
        Follow();
        if (wording.Motion == null)
        {
            Finish(onComplete);
            return;
        }
        if (!_useTweener)
        {
            PlayAnimation(FlightOf(wording.Motion, isPlayer), onComplete).Detach();
            return;
        }
        var tweens = isPlayer ? _playerTweenCollection : _enemyTweenCollection;
        tweens.PlayNextTween(wording.Motion);
        _tweenDisposable.Disposable = tweens.ObserveTweenComplete().Take(1).Subscribe(_ => Finish(onComplete));
    }

    protected override void OnPlacing() => Follow();

    protected override void OnDestroyed()
    {
        _tweenDisposable.Dispose();
        _enemyTweenCollection.Dispose();
        _playerTweenCollection.Dispose();
    }

    private AbstractTweener? FlightOf(string motion, bool isPlayer) => motion switch
    {
        AVOID_DAMAGE => _flyUpAnimationClip,
        HEAL => _flyRightAnimationClip,
        STATUS_EFFECT_DAMAGE => isPlayer ? _flyUpAnimationClip : _flyLeftAnimationClip,
        _ => isPlayer ? _flyLeftAnimationClip : _flyRightAnimationClip,
    };

    private async Task PlayAnimation(AbstractTweener? clip, Action onComplete)
    {
        const float Rest = 0.1f;
        if (clip != null) await clip.PlayTask();
        await Wait.Seconds(Rest);
        if (IsDestroyed) return;
        clip?.RestoreState();
        Finish(onComplete);
    }

    private void Write(in DamageWording wording, Sprite? effect)
    {
        _textObject.Text = wording.Text;
        if (_statusEffectImage != null)
            (_statusEffectImage.Sprite, _statusEffectImage.Object.Active) = (effect, wording.Motion == STATUS_EFFECT_DAMAGE);
        if (wording.Motion == null) return;
        (_textObject.Style, _textObject.FontSize, _textObject.Weight, _textObject.Colour) =
            (wording.Preset ?? _defaultPreset, wording.Size, wording.Style, wording.Colour);
    }

    private void Finish(Action onComplete)
    {
        _target = null;
        Order?.Remove(_textObject);
        onComplete();
    }

    private void Follow()
    {
        if (_target is not { Object.IsDestroyed: false } || _cameraService.MainCamera is not { } camera) return;
        var place = ScreenAnchor.Find(camera.View, _target.Position + camera.View.Right * _aside, _topMargin);
        _body.Active = place != null;
        if (place is not { } seen) return;
        var self = (UiRect)Transform;
        self.ScreenPosition = ScreenAnchor.Clear(seen, _bottomMargin, _sideMargin + _textObject.PreferredWidth / 2);
        if (Order != null) self.ScreenPosition += _free.Find(UIUtils.GetScreenRect(_textObject), Order.FindTaken(_textObject));
    }
}
