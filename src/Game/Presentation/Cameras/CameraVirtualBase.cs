using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;

namespace Talvik.Presentation.Cameras;

/// <summary>A scene camera that drives a virtual camera.</summary>
public abstract class CameraVirtualBase : CameraBase
{
    [Authored] private VirtualCamera? _camera;

    [Inject] private readonly CameraService _cameraService = null!;

    public VirtualCamera? Camera => _camera;

    public override void SetFollowTarget(Transform? target)
    {
        _camera?.Follow = target;
    }

    /// <summary>The main camera's transform, since a virtual camera's own object does not move with the eye.</summary>
    public override Transform GetTransform() => _cameraService.MainCamera?.Transform ?? Transform;
}
