using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Common.Tween;
using Talvik.Common.UI;
using Talvik.Config;
using Talvik.Screens.Widgets;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>The finger, and four pieces that cover the screen around its target. A click in the hole reaches the area below them.</summary>
public sealed class FingerPointerViewModel : AbstractViewModel<FingerPointerModel>, IPointerDown, IPointerUp
{
    /// <summary>Units that the hand needs above its tip, and below it.</summary>
    private const float RoomAbove = 200, RoomBelow = 150;

    /// <summary>Where the tip of a hand that comes from the left stands across its target: further in, or the screen's edge would cut it.</summary>
    private const float LeftTip = 0.4f;

    /// <summary>Where the tip of a hand that lies beside its target stands across it, and how far that hand is tilted, in degrees.</summary>
    private const float BesideTip = 0.97f, BesideTilt = 45;

    /// <summary>Pictures of this many units are signs that tell something; smaller ones adorn, and larger ones are still known in part.</summary>
    private const float LeastSign = 30, LargestSign = 60;

    /// <summary>
    /// Seconds after which the finger looks again whether it hides words of a target that has moved. It measures all of them for that.
    /// </summary>
    private const float LookInterval = 0.25f;

    /// <summary>Seconds for which a click beside the target darkens everything that cannot be clicked.</summary>
    private const float ShadeTime = 0.9f;

    /// <summary>Its position is the tip of the finger.</summary>
    [Authored(Required = true)] private UiRect _pointer = null!;

    /// <summary>Mirrored when it does not come from above.</summary>
    [Authored(Required = true)] private UiRect _hand = null!;
    [Authored(Required = true)] private ComplexTweener _pointerTweener = null!;

    /// <summary>Answer a click beside the target.</summary>
    [Authored] private AbstractTweener? _beckon;
    [Authored] private Refusal? _refusal;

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

    /// <summary>Lies over the target, and covers what its round corners leave free.</summary>
    [Authored(Required = true)] private Image _hole = null!;

    /// <summary>The hole over a button or card, and over a disc.</summary>
    [Authored] private Sprite? _cardHole, _discHole;

    [Inject] private readonly FtueService _ftueService = null!;
    [Inject] private readonly IConfigService _configService = null!;

    private bool _autoPlayEnabled, _autoTapDue, _hasMoved;
    private SceneObject? _target;
    private Side _side;
    private double _nextLook;

    /// <summary>What is left of the darkness after such a click, from 1 to 0.</summary>
    private float _shade;

    /// <summary>From where the hand comes.</summary>
    private enum Side { Above, Below, Left, Beside }

    private UiRect Hand => (UiRect)_hand.Object.Children[0].Transform;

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
        if (_hasMoved && GameTime.RealSeconds >= _nextLook) ChooseSide(Model);
        if (_shade <= 0) return;
        _shade = MathF.Max(0, _shade - GameTime.RealDelta / ShadeTime);
        foreach (var slice in (ReadOnlySpan<Image>)[_topSlice, _bottomSlice, _leftSlice, _rightSlice, _hole]) slice.Colour = Darkness(Model);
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

    private void PlaceFinger(FingerPointerModel model)
    {
        if (model.Target != _target) ChooseSide(model);
        else
        {
            Point(model.TargetScreenRect, _side);
            _hasMoved = true;
        }
        if (!_pointerTweener.Playing) _pointerTweener.Play();
    }

    /// <summary>From above, unless there is no room for the hand there, or it hides less from another side.</summary>
    private void ChooseSide(FingerPointerModel model)
    {
        (_target, _hasMoved, _nextLook) = (model.Target, false, GameTime.RealSeconds + LookInterval);
        var target = model.TargetScreenRect;
        Point(target, Side.Above);
        float height = _pointer.ScreenPosition.Y / GameScreen.Scale;
        if (height > GameScreen.Height / GameScreen.Scale - RoomAbove) Point(target, Side.Below);
        else if (Hidden(model) > 0)
        {
            List<Side> sides = height > RoomBelow ? [Side.Above, Side.Below, Side.Left] : [Side.Above, Side.Left];
            if (SignsBeside(model.Target).Any(sign => Covered(sign, Hand) > 0)) sides.Add(Side.Beside);
            Point(target, sides.MinBy(side =>
            {
                Point(target, side);
                return Hidden(model);
            }));
        }
    }

    private void Point(Area target, Side side)
    {
        _side = side;
        var pivot = _pointerRectPivot;
        if (side == Side.Below) pivot.Y = 1 - pivot.Y;
        if (side == Side.Left) pivot.X = LeftTip;
        bool fromLeft = side == Side.Left || (side == Side.Beside && target.Middle.X > GameScreen.Width / 2);
        if (side == Side.Beside) pivot = new Vector2(fromLeft ? 1 - BesideTip : BesideTip, 0.5f);
        _pointer.ScreenPosition = new Vector2(target.Left, target.Bottom) + pivot * new Vector2(target.Width, target.Height);
        _hand.LocalScale = new Vector3(fromLeft ? -1 : 1, side == Side.Below ? -1 : 1, 1);
        _hand.LocalEulerAngles = new Vector3(0, 0, side != Side.Beside ? 0 : fromLeft ? BesideTilt : -BesideTilt);
    }

    /// <summary>
    /// How much the hand covers of what can be read on the target's screen, or over a building, and of the signs beside the target, in pixels.
    /// </summary>
    private float Hidden(FingerPointerModel model)
    {
        var screens = model.Target.GetAbove<Canvas>() is { } screen ? [screen] : GameUi.Current.Canvases;
        var words = screens.SelectMany(static screen => screen.Object.GetAllBelow<Label>()).Where(static label => label.Text.Length > 0)
            .Select(UIUtils.GetScreenRect);
        return words.Concat(SignsBeside(model.Target)).Sum(area => Covered(area, Hand));
    }

    /// <summary>Those on the target's card. Other buttons do not count: the lesson lets nobody press them.</summary>
    private static IEnumerable<Area> SignsBeside(SceneObject target) =>
        target.Parent is not { } card || card.Get<Canvas>() != null ? [] : card.GetAllBelow<Image>()
            .Where(static image => image.Sprite != null && image.Object.GetAbove<Control>() == null)
            .Select(static image => UIUtils.GetScreenRect(image.Rect))
            .Where(static area => MathF.Min(area.Width, area.Height) >= LeastSign * GameScreen.Scale
                && MathF.Max(area.Width, area.Height) <= LargestSign * GameScreen.Scale);

    /// <summary>By points, since the hand may be tilted.</summary>
    private static float Covered(Area area, UiRect hand)
    {
        const int Points = 5;
        if (area.Shared(UIUtils.GetScreenRect(hand)).IsEmpty) return 0;
        int covered = 0;
        for (int i = 0; i < Points * Points; i++)
        {
            var part = new Vector2(i % Points + 0.5f, i / Points + 0.5f) / Points;
            if (hand.Contains(new Vector2(area.Left, area.Bottom) + part * new Vector2(area.Width, area.Height))) covered++;
        }
        return area.Width * area.Height * covered / (Points * Points);
    }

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
