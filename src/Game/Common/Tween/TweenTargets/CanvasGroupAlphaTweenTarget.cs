using Engine.Content;
using Engine.Ui;
using Talvik.Common.Data;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>How solid a piece of interface is.</summary>
public sealed class CanvasGroupAlphaTweenTarget : ITweenTarget
{
    [Authored] private CanvasGroup? _canvasGroup;
    [Authored] private float _targetValue;

    /// <summary>Where it starts; without it, from where it is.</summary>
    [Authored] private SerializedOptional<float> _initialValue;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_canvasGroup)) return null;
        var group = _canvasGroup;
        float now = group.Alpha;
        return Interpolator.Create(now, (float?)_initialValue ?? now, _targetValue, group.Exists, alpha => group.Alpha = alpha, MathUtils.Lerp);
    }
}
