using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Tween;

namespace Talvik.UI;

/// <summary>Slides its object to its authored position each time it appears. The rows of a list can follow each other.</summary>
public sealed class SlideIn : Behaviour
{
    /// <summary>Where the slide begins, measured from the authored position.</summary>
    [Authored] private Vector2 _offset;
    [Authored(Required = true)] private TweenParameters _tween = null!;

    /// <summary>The row of a list that the object belongs to.</summary>
    [Authored] private SceneObject? _row;

    /// <summary>Seconds of further delay for each row before that one.</summary>
    [Authored] private float _rowDelay = 0.08f;

    private Vector2 _home;
    private Routine? _slide;

    private UiRect Rect => (UiRect)Transform;

    protected override void OnCreated() => _home = Rect.AnchoredPosition;

    protected override void OnEnabled()
    {
        int rowsBefore = _row?.Parent?.Children.TakeWhile(row => row != _row).Count() ?? 0;
        Rect.AnchoredPosition = _home + _offset;
        _slide?.Stop();
        _slide = Run(TweenUtils.Tween(_tween.WithDelay(_tween.Delay + rowsBefore * _rowDelay), 1, 0,
            left => Rect.AnchoredPosition = _home + _offset * left));
    }
}
