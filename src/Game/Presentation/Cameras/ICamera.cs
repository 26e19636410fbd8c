using Engine.Objects;

namespace Talvik.Presentation.Cameras;

/// <summary>A camera, or a switcher between several.</summary>
public interface ICamera
{
    void SetMode(CameraMode mode);
    void SetFollowTarget(Transform? target);

    /// <param name="isPanning">The player holds the view, even if it does not move now.</param>
    void RotateCamera(Vector2 input, bool isPanning);

    /// <summary>Where the player looks from.</summary>
    Transform GetTransform();
}

public enum CameraMode
{
    Exploration = 0,
    Combat = 1,
    Aim = 2,
    Interaction = 3,
}
