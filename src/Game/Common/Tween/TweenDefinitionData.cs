/*
 * Keeps one authored target, which the inherited play methods ask for at each start.
 */
using Engine.Content;

namespace Talvik.Common.Tween;

public sealed class TweenDefinitionData : TweenDefinitionDataBase
{
    /// <summary>The property that is animated.</summary>
    [Authored] private ITweenTarget? _tweenTarget;

    public override ITweenTarget? TweenTarget => _tweenTarget;
}
