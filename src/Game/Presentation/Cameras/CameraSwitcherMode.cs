/*
 * Passes camera calls on to the camera of the current mode, so that a group of cameras can be used
 * as one. A new mode is stored first and then applied, because ActiveCamera is derived from it.
 * Follow targets go to the whole group, while rotation and the transform concern the active camera
 * alone.
 */
using Engine.Cameras;
using Engine.Content;
using Engine.Objects;
using Engine.Streams;
using R3;

namespace Talvik.Presentation.Cameras;

/// <summary>Holds one camera for each mode, and shows that of the current mode.</summary>
public sealed class CameraSwitcherMode : CameraBase
{
    [Authored] private CameraMode _mode = CameraMode.Exploration;
    [Authored] private CameraBase? _explorationCamera;
    [Authored] private CameraBase? _combatCamera;
    [Authored] private CameraBase? _aimCamera;
    [Authored] private CameraBase? _interactionCamera;

    private CurrentValue<CameraMode>? _observedMode;

    public override Type CameraType => ActiveCamera?.CameraType ?? Type.Unknown;
    /// <summary>
    /// Switch drops the former camera's stream at each change of mode and listens to the new one.
    /// An empty slot gives Unknown.
    /// </summary>
    public override Observable<Type> CameraTypeObservable =>
        Mode.Select(_ => ActiveCamera?.CameraTypeObservable ?? Observable.Return(Type.Unknown)).Switch();
    public override bool RotationEnabled => ActiveCamera?.RotationEnabled ?? false;
    public override Observable<bool> RotationEnabledObservable =>
        Mode.Select(_ => ActiveCamera?.RotationEnabledObservable ?? Observable.Return(false)).Switch();

    /// <summary>
    /// Created from the authored mode on first use, so the properties also work before the object
    /// is enabled.
    /// </summary>
    private CurrentValue<CameraMode> Mode => _observedMode ??= new(_mode);

    private CameraBase? ActiveCamera => Mode.Value switch
    {
        CameraMode.Combat => _combatCamera,
        CameraMode.Aim => _aimCamera,
        CameraMode.Interaction => _interactionCamera,
        _ => _explorationCamera,
    };

    private ReadOnlySpan<CameraBase?> All => new[] { _combatCamera, _explorationCamera, _aimCamera, _interactionCamera };

    public override void SetMode(CameraMode mode)
    {
        // Repeating the current mode does nothing, so a second call for combat keeps the player's
        // orbit.
        if (mode == Mode.Value) return;
        Mode.Value = mode;
        Apply();
    }

    public override void SetFollowTarget(Transform? target)
    {
        // Inactive cameras follow as well, and are already on the target when their mode comes.
        foreach (var camera in All) camera?.SetFollowTarget(target);
    }

    public override void RotateCamera(Vector2 input, bool isPanning) => ActiveCamera?.RotateCamera(input, isPanning);

    public override Transform GetTransform() => ActiveCamera?.GetTransform() ?? Transform;

    /// <summary>Undoes the player's orbiting at once.</summary>
    public void Recenter()
    {
        if (ActiveCamera?.Object.Get<VirtualCamera>() is { } rig) rig.Orbit = 0;
    }

    protected override void OnEnabled() => Apply();

    private void Apply()
    {
        foreach (var camera in All)
            camera?.Object.Active = camera == ActiveCamera;
        // Combat starts from the unturned view, also when the object is enabled in that mode. The
        // other modes keep the orbit their camera had.
        if (Mode.Value == CameraMode.Combat) Recenter();
    }
}
