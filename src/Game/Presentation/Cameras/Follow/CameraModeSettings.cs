namespace Talvik.Presentation.Cameras;

/// <summary>How a follow camera stands in one mode.</summary>
public sealed class CameraModeSettings
{
    public CameraMode Mode;

    /// <summary>Metres behind a target that stands still.</summary>
    public float Distance;

    /// <summary>How far the camera looks down, in degrees.</summary>
    public float TiltAngle;

    /// <summary>Rate of the automatic turn, per second.</summary>
    public float RotateSpeed;

    /// <summary>Turns to the target's heading instead of the fixed one.</summary>
    public bool RotateToFollow;
    public CameraProjection Projection;

    /// <summary>Field of view in degrees, in perspective.</summary>
    public float Fov;

    /// <summary>Half the height of the orthographic view, in metres.</summary>
    public float Size;

    /// <summary>The camera looks where the target will be in this many seconds.</summary>
    public float LeadTargetFactor;

    /// <summary>Extra distance and size for each unit of the target's speed.</summary>
    public float DistanceSpeedFactor;
}

public enum CameraProjection
{
    Perspective = 0,
    Orthographic = 1,
}
