using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Tween;

namespace Talvik.UI;

/// <summary>Poses a clip by how far a scroll view has been moved.</summary>
public sealed class ScrollDrivenAnimation : Behaviour
{
    [Authored(Required = true)] private ScrollView _scroller = null!;

    /// <summary>The content's position at the start of the clip, in units.</summary>
    [Authored] private float _minScroll;

    /// <summary>The content's position at the end of the clip, in units.</summary>
    [Authored] private float _maxScroll;

    /// <summary>What moves, from where to where.</summary>
    [Authored(Required = true)] private TweenDefinitionData _animation = null!;

    private IInterpolator? _clip;

    protected override void OnCreated() => _clip = _animation.GetInterpolator();

    protected override void OnLateFrame()
    {
        float scrolled = _scroller.Content.AnchoredPosition[_scroller.Vertical ? 1 : 0];
        float part = _maxScroll == _minScroll ? 0 : Math.Clamp((scrolled - _minScroll) / (_maxScroll - _minScroll), 0, 1);
        _clip?.Interpolate(part);
    }
}
