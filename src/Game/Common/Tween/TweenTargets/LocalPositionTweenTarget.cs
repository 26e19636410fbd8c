using Engine.Content;
using Engine.Objects;
using Talvik.Common.Data;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>Where an object is in its parent.</summary>
public sealed class LocalPositionTweenTarget : ITweenTarget
{
    [Authored] private Transform? _transform;
    [Authored] private Vector3 _targetValue;

    /// <summary>Interface moves from its anchors, so that it keeps to its edge on every screen.</summary>
    [Authored] private bool _useAnchoredPosition = true;

    /// <summary>The target counts from where it starts.</summary>
    [Authored] private bool _relative = true;

    /// <summary>Where it starts; without it, from where it is.</summary>
    [Authored] private SerializedOptional<Vector3> _initialValue;

    public IInterpolator? GetInterpolator() => PositionTweenTarget.Create(_transform, _targetValue, local: true, _useAnchoredPosition, _relative, _initialValue);
}
