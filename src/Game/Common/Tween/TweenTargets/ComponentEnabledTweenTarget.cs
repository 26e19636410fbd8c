using Engine.Content;
using Engine.Objects;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>Switches a behaviour off, and on in the middle. Reversed, it is on first.</summary>
public sealed class ComponentEnabledTweenTarget : ITweenTarget
{
    private const float Threshold = 0.5f;

    [Authored] private Behaviour? _component;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_component)) return null;
        var component = _component;
        return Interpolator.Create(component.Enabled, false, true, component.Exists, on => component.Enabled = on, static (_, _, fraction) => fraction > Threshold);
    }
}
