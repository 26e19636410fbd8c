using Engine.Content;

namespace Talvik.Common.Tween;

/// <summary>Where an object is, in its parent or in the world.</summary>
public sealed class PositionTweenTarget : LocalPositionTweenTarget
{
    /// <summary>Uses the parent's space instead of the world's.</summary>
    [Authored] private bool _local = true;

    private protected override bool IsLocal => _local;
}
