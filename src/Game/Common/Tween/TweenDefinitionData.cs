using Engine.Content;

namespace Talvik.Common.Tween;

public sealed class TweenDefinitionData : TweenDefinitionDataBase
{
    /// <summary>What moves.</summary>
    [Authored] private ITweenTarget? _tweenTarget;

    public override ITweenTarget? TweenTarget => _tweenTarget;
}
