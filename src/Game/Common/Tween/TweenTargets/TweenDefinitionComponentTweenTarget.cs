using Engine.Content;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween;

/// <summary>Animates the target of a TweenDefinition in the scene.</summary>
public sealed class TweenDefinitionComponentTweenTarget : ITweenTarget
{
    [Authored] private TweenDefinition? _tweenDefinition;

    public IInterpolator? GetInterpolator() =>
        EngineObjectUtils.IsNull(_tweenDefinition) ? null : _tweenDefinition.Definition?.GetInterpolator();
}
