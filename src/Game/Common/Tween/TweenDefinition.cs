using Engine.Content;
using Engine.Objects;

namespace Talvik.Common.Tween;

/// <summary>Holds a target in the scene, for several players to share.</summary>
public sealed class TweenDefinition : Behaviour
{
    /// <summary>The property that is animated.</summary>
    [Authored] private TweenDefinitionData? _definition;

    public TweenDefinitionData? Definition => _definition;
}
