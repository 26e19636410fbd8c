using Engine.Content;
using Talvik.Entities;

namespace Talvik.Abilities;

/// <summary>The visual effect of a hit, and where on the target it appears.</summary>
public sealed class AbilityVisualEffectConfig
{
    [Authored(Required = true)] private AbilityVisualEffect _visualEffect = null!;
    [Authored] private OnHitType _onHitType;
    [Authored] private VisualOrientationType _orientationType;

    /// <summary>The bone at which the effect appears. Left out, it is the fighter's middle.</summary>
    [Authored] private SkeletonReference? _skeletonReference;

    public AbilityVisualEffect VisualEffect => _visualEffect;
    public OnHitType HitType => _onHitType;
    public VisualOrientationType OrientationType => _orientationType;
    public SkeletonReference? BoneTransform => _skeletonReference;
}

public enum OnHitType
{
    OnHit = 0,

    /// <summary>Only for a hit that kills.</summary>
    OnKill = 1,
}

/// <summary>Which way the effect of a hit looks.</summary>
public enum VisualOrientationType
{
    /// <summary>Facing from the attacker to the target.</summary>
    AbilityDirection = 0,
    AbilityDirectionFlipped = 1,

    /// <summary>Turned the way that the attacker faces.</summary>
    SourceDirection = 2,
}
