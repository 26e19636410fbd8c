using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Tween;

namespace Talvik.UI;

/// <summary>A scroll view that can glide to one of its children.</summary>
public sealed class PaginatedScroller : ScrollView
{
    [Authored] private TweenParameters _snapTween = new(TweenCurve.Cubic, EaseEnd.Out, 0.3f, 0, useScaledTime: false);

    private Routine? _snap;

    /// <summary>
    /// Brings the middle of a child to the middle of the view, as far as the ends allow, in whatever order the children lie.
    /// </summary>
    /// <param name="positionOffset">Where the child comes to lie instead, in units from the middle of the view.</param>
    /// <returns>The running glide; none if it is over already.</returns>
    public Routine? SnapTo(UiRect? child, bool instant, Vector2? positionOffset = null, TweenParameters? parametersOverride = null)
    {
        _snap?.Stop();
        _snap = null;
        if (child == null) return null;
        var way = WayTo(child, positionOffset ?? Vector2.Zero);
        if (instant || !Runs)
        {
            Move(way);
            return null;
        }
        float done = 0;
        return _snap = Run(TweenUtils.Tween(parametersOverride ?? _snapTween, 0, 1, part =>
        {
            Move(way * (part - done));
            done = part;
        }));
    }

    public override void OnDragStart(PointerPress press)
    {
        _snap?.Stop();
        base.OnDragStart(press);
    }

    public override bool OnScroll(Vector2 notches)
    {
        _snap?.Stop();
        return base.OnScroll(notches);
    }
}
