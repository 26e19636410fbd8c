using Engine.Content;

namespace Talvik.Presentation.Cameras;

/// <summary>By which a camera of a place is known. It is only itself.</summary>
public sealed class CameraID : Asset;
