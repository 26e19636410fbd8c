using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Rendering;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Common.Tween;
using Talvik.Config;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>The finger, and four pieces that cover the screen around its target. A click in the hole reaches the area below them.</summary>
public sealed class FingerPointerViewModel : AbstractViewModel<FingerPointerModel>, IPointerDown
{
    /// <summary>Units from the upper edge within which the hand has no room above its tip.</summary>
    private const float RoomAbove = 200;

    /// <summary>Its position is the tip of the finger.</summary>
    [Authored(Required = true)] private UiRect _pointer = null!;

    /// <summary>Mirrored up and down for targets near the upper edge.</summary>
    [Authored(Required = true)] private UiRect _hand = null!;
    [Authored(Required = true)] private ComplexTweener _pointerTweener = null!;

    /// <summary>Answers a click beside the target, where all controls look as if they worked.</summary>
    [Authored] private AbstractTweener? _beckon;

    /// <summary>Where the tip stands on the target, in fractions from its bottom left corner.</summary>
    [Authored] private Vector2 _pointerRectPivot = new(0.5f);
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

    [Inject] private readonly FtueService _ftueService = null!;
    [Inject] private readonly IConfigService _configService = null!;

    private bool _autoPlayEnabled, _autoTapDue;

    public void OnPointerDown(PointerPress press)
    {
        if (press.Target != _clickableArea.Object && _beckon is { Playing: false }) _beckon.Play();
    }

    protected override void OnStarted()
    {
        OnClick(_clickableArea, static model => model.OnAreaClicked);
        Keep(_configService.ObserveConfig<TutorialConfig>().Subscribe(config => _autoPlayEnabled = config.AutoPlayTutorial));
        Keep(_ftueService.ObserveFingerPointerModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide())
        {
            _pointerTweener.Rewind();
            return;
        }
        var model = Model;
        PlaceFinger(model.TargetScreenRect);
        _counterText.Object.Active = model.RemainingClicks != null;
        if (model.RemainingClicks is { } clicks) _counterText.Text = $"x{clicks}";
        _clickableArea.Object.Active = model.BlockInput;

        var target = model.TargetScreenRect;
        var low = Vector2.Clamp(new Vector2(target.Left, target.Bottom) / GameScreen.Size, Vector2.Zero, Vector2.One);
        var high = Vector2.Clamp(new Vector2(target.Right, target.Top) / GameScreen.Size, Vector2.Zero, Vector2.One);
        Cover(_topSlice, new Vector2(0, low.Y), new Vector2(low.X, 1), model);
        Cover(_bottomSlice, new Vector2(high.X, 0), new Vector2(1, high.Y), model);
        Cover(_leftSlice, Vector2.Zero, new Vector2(high.X, low.Y), model);
        Cover(_rightSlice, new Vector2(low.X, high.Y), Vector2.One, model);
        if (_autoPlayEnabled && !_autoTapDue) TapNextFrame().Detach();
    }

    private void PlaceFinger(Area target)
    {
        bool fromBelow = target.Bottom + target.Height * _pointerRectPivot.Y > GameScreen.Height - RoomAbove * GameScreen.Scale;
        bool tall = target.Height > RoomAbove * GameScreen.Scale; // lower on a building, or the hand would hide its label
        var pivot = fromBelow || tall ? _pointerRectPivot with { Y = 1 - _pointerRectPivot.Y } : _pointerRectPivot;
        _pointer.ScreenPosition = new Vector2(target.Left, target.Bottom) + pivot * new Vector2(target.Width, target.Height);
        _hand.LocalScale = new Vector3(1, fromBelow ? -1 : 1, 1);
        if (!_pointerTweener.Playing) _pointerTweener.Play();
    }

    /// <summary>The corners are fractions of the screen.</summary>
    private void Cover(Image slice, Vector2 low, Vector2 high, FingerPointerModel model)
    {
        slice.Object.Active = model.BlockInput;
        slice.Colour = model.DarkenBackground ? _darkenColour : _darkenColour with { A = 0 };
        (slice.Rect.AnchorMin, slice.Rect.AnchorMax) = (low, high);
    }

    private async Task TapNextFrame()
    {
        _autoTapDue = true;
        await Wait.NextFrame();
        _autoTapDue = false;
        if (!IsDestroyed) Model?.OnAreaClicked?.Invoke();
    }
}
