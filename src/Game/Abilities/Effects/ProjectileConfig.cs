namespace Talvik.Abilities;

/// <summary>How a projectile flies.</summary>
public struct ProjectileConfig
{
    public TargetTrackingStyle TrackingStyle;

    /// <summary>Flying speed in metres a second.</summary>
    public float ProjectileSpeed;

    /// <summary>Height of the arc's control point above the straight line, for thrown projectiles.</summary>
    public float ProjectileHeight;

    /// <summary>Everybody within this radius of the impact is hit too.</summary>
    public float TriggerRadius;

    /// <summary>Flies through walls and bursts only at its targets.</summary>
    public bool IgnoreWorldCollisions;

    /// <summary>Follows a target that moves.</summary>
    public bool Homing;

    /// <summary>Flies on through its targets until its time is over. Set `IgnoreWorldCollisions` too, or each hit counts twice.</summary>
    public bool PersistAfterHit;

    /// <summary>Flies as high as its caster stands.</summary>
    public bool LockToCasterHeight;

    /// <summary>Also hits fighters between the caster and the target.</summary>
    public bool HitInterveningTargets;

    /// <summary>Fixed flight time in seconds, instead of distance divided by speed.</summary>
    public float ProjectileDuration;
    public bool OverrideDuration;

    /// <summary>Seconds after which one that goes so far has arrived.</summary>
    public readonly float LongestFlight(float distance) => distance / ProjectileSpeed + 0.1f;

    /// <summary>The position on the arc after this share of the flight.</summary>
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

    /// <summary>Straight ahead, without ever turning.</summary>
    NoTracking = 2,
}
