using Engine.Content;
using Engine.Objects;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>Hides an object, and shows it in the middle. Reversed, it is shown first.</summary>
public sealed class SceneObjectActiveTweenTarget : ITweenTarget
{
    private const float Threshold = 0.5f;

    [Authored] private SceneObject? _sceneObject;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_sceneObject)) return null;
        var target = _sceneObject;
        return Interpolator.Create(target.Active, false, true, target.Exists, on => target.Active = on, static (_, _, fraction) => fraction > Threshold);
    }
}
