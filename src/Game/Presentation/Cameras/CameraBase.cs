using Engine.Content;
using Engine.Objects;
using R3;

namespace Talvik.Presentation.Cameras;

/// <summary>A camera of a scene. Unless a subclass moves it, it stays where it was authored.</summary>
public abstract class CameraBase : Behaviour, ICamera
{
    [Authored] private Type _cameraType;
    [Authored] private CameraID? _cameraID;

    public CameraID? CameraID => _cameraID;
    public virtual Type CameraType => _cameraType;
    public virtual Observable<Type> CameraTypeObservable => Observable.Return(_cameraType);

    /// <summary>Whether the player may turn it.</summary>
    public virtual bool RotationEnabled => true;
    public virtual Observable<bool> RotationEnabledObservable => Observable.Return(true);

    public virtual void SetFollowTarget(Transform? target)
    {
    }

    public virtual void SetMode(CameraMode mode)
    {
    }

    public virtual void RotateCamera(Vector2 input, bool isPanning)
    {
    }

    public virtual Transform GetTransform() => Transform;

    public enum Type
    {
        Unknown = 0,
        Fixed = 1,
        Free = 2,
    }
}
