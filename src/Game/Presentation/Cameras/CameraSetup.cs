namespace Talvik.Presentation.Cameras;

/// <summary>The cameras that a kind of place uses, the first one first.</summary>
public struct CameraSetup
{
    public CameraID[]? Cameras;
}
