namespace Talvik.Presentation.Cameras;

/// <summary>The cameras that a kind of scene uses. The first is active at the start.</summary>
public struct CameraSetup
{
    public CameraID[]? Cameras;
}
