using Engine.Objects;

namespace Engine.Cameras;

/// <summary>Something that a camera keeps in the picture.</summary>
public sealed class CameraTarget
{
    public Transform? Place;

    /// <summary>How strongly it pulls the middle of the picture; 0 just stays in sight.</summary>
    public float Weight = 1;

    /// <summary>How much room around it has to be seen.</summary>
    public float Radius = 1;

    /// <summary>So far above it as well.</summary>
    public float Height;
}
