using Engine.Content;

namespace Talvik.Presentation.Cameras;

/// <summary>Names a camera of a scene; compared by identity.</summary>
public sealed class CameraID : Asset;
