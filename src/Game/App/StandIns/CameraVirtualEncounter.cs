namespace Talvik.Cameras;

// STAND-IN: the camera of a fight, with its framing settings
public sealed class CameraVirtualEncounter
{
    public sealed class Configuration;
}
