using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;

namespace Talvik.Presentation.Cameras;

/// <summary>A camera that a rig leads.</summary>
public abstract class CameraVirtualBase : CameraBase
{
    [Authored] private VirtualCamera? _camera;

    [Inject] private readonly CameraService _cameraService = null!;

    public VirtualCamera? Camera => _camera;

    public override void SetFollowTarget(Transform? target)
    {
        _camera?.Follow = target;
    }

    /// <summary>A rig stands at what it looks at; the eye is that of the main camera.</summary>
    public override Transform GetTransform() => _cameraService.MainCamera?.Transform ?? Transform;
}
