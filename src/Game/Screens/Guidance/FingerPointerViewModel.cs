using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Common.Tween;
using Talvik.Config;
using Talvik.Screens.Widgets;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>The finger, and four pieces that cover the screen around its target. A click in the hole reaches the area below them.</summary>
public sealed partial class FingerPointerViewModel : AbstractViewModel<FingerPointerModel>, IPointerDown, IPointerUp
{
    /// <summary>Seconds for which a click beside the target darkens everything that cannot be clicked.</summary>
    private const float ShadeTime = 0.9f;

    /// <summary>Answer a click beside the target.</summary>
    [Authored] private AbstractTweener? _beckon;
    [Authored] private Refusal? _refusal;
    [Authored(Required = true)] private Button _clickableArea = null!;

    /// <summary>Covers what is left of the target, up to the top of the screen.</summary>
    [Authored(Required = true)] private Image _topSlice = null!;

    /// <summary>Covers what is right of the target, down to the bottom of the screen.</summary>
    [Authored(Required = true)] private Image _bottomSlice = null!;

    /// <summary>Covers what is above the target, as far as the right edge of the screen.</summary>
    [Authored(Required = true)] private Image _rightSlice = null!;

    /// <summary>Covers what is below the target, as far as the left edge of the screen.</summary>
    [Authored(Required = true)] private Image _leftSlice = null!;
    [Authored] private Colour _darkenColour;
    [Authored(Required = true)] private Label _counterText = null!;

    /// <summary>Lies over the target, and covers what its round corners leave free.</summary>
    [Authored(Required = true)] private Image _hole = null!;

    /// <summary>The hole over a button or card, and over a disc.</summary>
    [Authored] private Sprite? _cardHole, _discHole;

    [Inject] private readonly FtueService _ftueService = null!;
    [Inject] private readonly IConfigService _configService = null!;

    private bool _autoPlayEnabled, _autoTapDue;

    /// <summary>What is left of the darkness after such a click, from 1 to 0.</summary>
    private float _shade;

    public void OnPointerDown(PointerPress press)
    {
        if (press.Target == _clickableArea.Object)
        {
            Model?.Held?.OnPointerDown(press);
            return;
        }
        _shade = 1;
        if (_beckon is { Playing: false }) _beckon.Play();
        _refusal?.Refuse();
    }

    public void OnPointerUp(PointerPress press) => Model?.Held?.OnPointerUp(press);

    protected override void OnStarted()
    {
        OnClick(_clickableArea, static model => model.OnAreaClicked);
        Keep(_configService.ObserveConfig<TutorialConfig>().Subscribe(config => _autoPlayEnabled = config.AutoPlayTutorial));
        Keep(_ftueService.ObserveFingerPointerModel().Subscribe(model => Model = model));
    }

    protected override void OnFrame()
    {
        if (Model == null) return;
        if (GameTime.RealSeconds >= _nextLook) ChooseSide(Model);
        if (_shade <= 0) return;
        _shade = MathF.Max(0, _shade - GameTime.RealDelta / ShadeTime);
        foreach (var slice in (ReadOnlySpan<Image>)[_topSlice, _bottomSlice, _leftSlice, _rightSlice, _hole])
            slice.Colour = Darkness(Model);
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide())
        {
            (_target, _shade) = (null, 0);
            _pointerTweener.Rewind();
            return;
        }
        var model = Model;
        _counterText.Object.Active = model.RemainingClicks != null;
        if (model.RemainingClicks is { } clicks) _counterText.Text = $"x{clicks}";
        _pointer.Object.Active = model.BlockInput;
        PlaceFinger(model);
        _clickableArea.Object.Active = model.BlockInput;

        var target = model.TargetScreenRect;
        var (low, high) = (Fraction(target.Left, target.Bottom), Fraction(target.Right, target.Top));
        Cover(_topSlice, new Vector2(0, low.Y), new Vector2(low.X, 1), model);
        Cover(_bottomSlice, new Vector2(high.X, 0), new Vector2(1, high.Y), model);
        Cover(_leftSlice, Vector2.Zero, new Vector2(high.X, low.Y), model);
        Cover(_rightSlice, new Vector2(low.X, high.Y), Vector2.One, model);
        Cover(_hole, low, high, model);
        _hole.Sprite = model.Target.Get<Image>() is { IsRound: true } ? _discHole : _cardHole;
        if (_autoPlayEnabled && !_autoTapDue) TapNextFrame().Detach();
    }

    /// <summary>Of the whole screen, at the edge of a pixel: the pieces would show where they meet.</summary>
    private static Vector2 Fraction(float x, float y) =>
        Vector2.Clamp(new Vector2(MathF.Round(x), MathF.Round(y)) / GameScreen.Size, Vector2.Zero, Vector2.One);

    /// <summary>The corners are fractions of the screen.</summary>
    private void Cover(Image slice, Vector2 low, Vector2 high, FingerPointerModel model)
    {
        slice.Object.Active = model.BlockInput;
        slice.Colour = Darkness(model);
        (slice.Rect.AnchorMin, slice.Rect.AnchorMax) = (low, high);
    }

    /// <summary>It stays for a moment before it fades.</summary>
    private Colour Darkness(FingerPointerModel model) =>
        model.DarkenBackground ? _darkenColour : _darkenColour with { A = _darkenColour.A * MathF.Min(1, 2 * _shade) };

    private async Task TapNextFrame()
    {
        _autoTapDue = true;
        await Wait.NextFrame();
        _autoTapDue = false;
        if (!IsDestroyed) Model?.OnAreaClicked?.Invoke();
    }
}
