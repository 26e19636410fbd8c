namespace Talvik.Presentation.Cameras;

/// <summary>How the camera shakes and turns.</summary>
public struct CameraConfig
{
    /// <summary>Shake strength lost in one second of game time.</summary>
    public float ShakeResetSpeed;

    /// <summary>Above 1, weak shakes are weakened further.</summary>
    public float ShakeCurvePower;
    public bool InvertX;

    /// <summary>Lets the player turn the camera in a fight.</summary>
    public bool AllowFixedFramedRotation;
    public CameraVirtualEncounter.Configuration? CameraConfiguration;
}
