using Engine.Content;
using Engine.Objects;
using Talvik.Common.Data;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>Where an object is in its parent, on one axis.</summary>
public sealed class LocalPositionComponentTweenTarget : ITweenTarget
{
    [Authored] private Transform? _transform;
    [Authored] private float _targetValue;
    [Authored] private Axis _axis;

    /// <summary>Interface moves from its anchors, so that it keeps to its edge on every screen.</summary>
    [Authored] private bool _useAnchoredPosition = true;

    /// <summary>The target counts from where it starts.</summary>
    [Authored] private bool _relative = true;

    /// <summary>Where it starts; without it, from where it is.</summary>
    [Authored] private SerializedOptional<float> _initialValue;

    public IInterpolator? GetInterpolator() =>
        PositionComponentTweenTarget.Create(_transform, _targetValue, _axis, _useAnchoredPosition, local: true, _relative, _initialValue);
}
