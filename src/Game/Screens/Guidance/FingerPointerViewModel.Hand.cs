using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Common.Tween;
using Talvik.Common.UI;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

// The hand comes from where it hides least of what the player wants to read.
public sealed partial class FingerPointerViewModel
{
    /// <summary>Units that the hand needs above its tip, below it, and beside the target.</summary>
    private const float RoomAbove = 200, RoomBelow = 150, RoomBeside = 90;

    /// <summary>
    /// Where the tip of a hand that comes from the left stands across its target: further in, or the screen's edge would cut it.
    /// </summary>
    private const float LeftTip = 0.4f;

    /// <summary>
    /// Where the tip of a hand that lies beside its target stands across it, and how far that hand is tilted, in degrees.
    /// </summary>
    private const float BesideTip = 0.97f, BesideTilt = 70;

    /// <summary>
    /// Pictures of this many units are signs that tell something; smaller ones adorn, and larger ones are still known in part.
    /// </summary>
    private const float LeastSign = 30, LargestSign = 60;

    /// <summary>
    /// Seconds after which the finger looks again whether it hides words: its target moves, and pages write theirs as they come in. It
    /// measures all of them.
    /// </summary>
    private const float LookInterval = 0.25f;

    /// <summary>Its position is the tip of the finger.</summary>
    [Authored(Required = true)] private UiRect _pointer = null!;

    /// <summary>Mirrored when it does not come from above.</summary>
    [Authored(Required = true)] private UiRect _hand = null!;
    [Authored(Required = true)] private ComplexTweener _pointerTweener = null!;

    /// <summary>Where the tip stands on the target, in fractions from its bottom left corner.</summary>
    [Authored] private Vector2 _pointerRectPivot = new(0.5f);

    private SceneObject? _target;
    private Side _side;
    private double _nextLook;

    /// <summary>From where the hand comes.</summary>
    private enum Side { Above, Below, Left, BesideLeft, BesideRight }

    private UiRect Hand => (UiRect)_hand.Object.Children[0].Transform;

    private void PlaceFinger(FingerPointerModel model)
    {
        if (model.Target != _target) ChooseSide(model);
        else Point(model.TargetScreenRect, _side);
        if (!_pointerTweener.Playing) _pointerTweener.Play();
    }

    /// <summary>From above, unless there is no room for the hand there, or it hides less from another side.</summary>
    private void ChooseSide(FingerPointerModel model)
    {
        (_target, _nextLook) = (model.Target, GameTime.RealSeconds + LookInterval);
        var target = model.TargetScreenRect;
        Point(target, Side.Above);
        float height = _pointer.ScreenPosition.Y / GameScreen.Scale;
        if (height > GameScreen.Height / GameScreen.Scale - RoomAbove) Point(target, Side.Below);
        else if (Hidden(model) > 0)
        {
            List<Side> sides = height > RoomBelow ? [Side.Above, Side.Below, Side.Left] : [Side.Above, Side.Left];
            float room = RoomBeside * GameScreen.Scale;
            var otherWords = Words(model.Target).Where(word => word.Shared(target).IsEmpty);
            bool hidesOthers = SignsBeside(model.Target).Concat(otherWords).Any(area => Covered(area, Hand) > 0);
            if (hidesOthers && target.Left > room) sides.Add(Side.BesideLeft);
            if (hidesOthers && GameScreen.Width - target.Right > room) sides.Add(Side.BesideRight);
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
        bool fromLeft = side is Side.Left or Side.BesideLeft, isBeside = side is Side.BesideLeft or Side.BesideRight;
        if (isBeside) pivot = new Vector2(fromLeft ? 1 - BesideTip : BesideTip, 0.5f);
        _pointer.ScreenPosition = new Vector2(target.Left, target.Bottom) + pivot * new Vector2(target.Width, target.Height);
        _hand.LocalScale = new Vector3(fromLeft ? -1 : 1, side == Side.Below ? -1 : 1, 1);
        _hand.LocalEulerAngles = new Vector3(0, 0, !isBeside ? 0 : fromLeft ? BesideTilt : -BesideTilt);
    }

    /// <summary>
    /// How much the hand covers of what can be read on the target's screen, or over a building, and of the signs beside the target, in
    /// pixels.
    /// </summary>
    private float Hidden(FingerPointerModel model) =>
        Words(model.Target).Concat(SignsBeside(model.Target)).Sum(area => Covered(area, Hand));

    private static IEnumerable<Area> Words(SceneObject target) =>
        (target.GetAbove<Canvas>() is { } screen ? [screen] : GameUi.Current.Canvases)
            .SelectMany(static screen => screen.Object.GetAllBelow<Label>())
            .Where(static label => label.Text.Length > 0).Select(UIUtils.GetScreenRect);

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
}
