namespace Talvik.Abilities;

/// <summary>How a projectile flies.</summary>
public struct ProjectileConfig
{
    public TargetTrackingStyle TrackingStyle;

    /// <summary>Metres a second.</summary>
    public float ProjectileSpeed;

    /// <summary>How far a thrown one rises above the straight way, at the point that bends it.</summary>
    public float ProjectileHeight;

    /// <summary>It also hits everybody this near to where it bursts.</summary>
    public float TriggerRadius;

    /// <summary>Bursts only at those for whom it is meant.</summary>
    public bool IgnoreWorldCollisions;

    /// <summary>Follows a target that moves.</summary>
    public bool Homing;

    /// <summary>Flies on through those it hits until its time is over. It needs `IgnoreWorldCollisions` too, or each counts twice.</summary>
    public bool PersistAfterHit;

    /// <summary>Flies as high as its caster stands.</summary>
    public bool LockToCasterHeight;

    /// <summary>Hits those on the way too.</summary>
    public bool HitInterveningTargets;

    /// <summary>Seconds that it flies instead of what the way takes.</summary>
    public float ProjectileDuration;
    public bool OverrideDuration;

    /// <summary>Where a thrown one is after this share of its flight.</summary>
    public readonly Vector3 OnArc(Vector3 start, Vector3 aim, float share)
    {
        var top = (start + aim) / 2 + new Vector3(0, ProjectileHeight, 0);
        return Vector3.Lerp(Vector3.Lerp(start, top, share), Vector3.Lerp(top, aim, share), share);
    }
}

public enum TargetTrackingStyle
{
    /// <summary>Straight ahead, turning towards the target if it is homing.</summary>
    LookAt = 0,

    /// <summary>In an arc.</summary>
    Bezier = 1,

    /// <summary>Straight ahead, whatever happens.</summary>
    NoTracking = 2,
}
