using Engine.Cameras;
using Engine.Content;
using Engine.Diagnostics;
using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Maths;

namespace Talvik.Presentation.Cameras;

/// <summary>Trails a target with its object's camera: leads it, pulls back as it speeds up, and turns with it or by a stick.</summary>
public sealed partial class CameraRig : Behaviour, ICamera
{
    [Authored] private Transform? _followTarget;

    /// <summary>Metres above the target at which the camera aims.</summary>
    [Authored] private float _cameraHeightOffset;

    /// <summary>Degrees a second that a fully pushed stick turns the camera.</summary>
    [Authored] private float _rotateSpeed;

    /// <summary>Rate per second at which tilt, distance, view and lead follow their settings.</summary>
    [Authored] private float _camLerpSpeed;

    /// <summary>The camera turns after a target only while their headings differ by at most these degrees.</summary>
    [Authored] private float _rotateToFollowAngleThreshold;

    /// <summary>The heading in degrees, in modes that do not turn after the target.</summary>
    [Authored] private float _fixedCameraRotation;

    /// <summary>The player turns and tilts the camera with the stick.</summary>
    [Authored] private bool _useCameraStick;
    [Authored] private UnconstrainedJoystick? _cameraStick;

    /// <summary>Degrees a second that a fully pushed stick tilts the camera, and the limits of that tilt.</summary>
    [Authored] private float _tiltSpeed;
    [Authored] private float _maxTilt = 90;
    [Authored] private float _minTilt = 10;
    [Authored] private bool _invertTiltControls;
    [Authored] private CameraModeSettings[] _modeSettings = [];

    private CameraModeSettings? _activeSettings;
    private MainCamera? _camera;
    private float _tiltAngle, _distance, _fov, _size, _yaw;
    private Vector3 _targetPosition, _targetLeadOffset;

    public bool RotateToFollow => _activeSettings?.RotateToFollow ?? false;

    public Transform GetTransform() => Transform;

    public void SetFollowTarget(Transform? target)
    {
        if (target != _followTarget) (_targetPosition, _targetLeadOffset) = (target?.Position ?? Vector3.Zero, Vector3.Zero);
        _followTarget = target;
    }

    /// <summary>The first mode is taken at once; later ones are blended to.</summary>
    public void SetMode(CameraMode mode)
    {
        if (_activeSettings?.Mode == mode) return;
        if (GetModeSettings(mode) is not { } settings)
        {
            Log.Error($"Missing camera settings for {mode}");
            return;
        }
        Log.Info($" CAMERA START {mode} MODE");
        if (_activeSettings == null)
            (_tiltAngle, _distance, _fov, _size) = (settings.TiltAngle, settings.Distance, settings.Fov, settings.Size);
        _activeSettings = settings;
    }

    public void RotateCamera(Vector2 input, bool isPanning)
    {
        if (!_useCameraStick) return;
        _tiltAngle = Math.Clamp(_tiltAngle - GameTime.Delta * _tiltSpeed * (_invertTiltControls ? -input.Y : input.Y), _minTilt, _maxTilt);
        _yaw += input.X * _rotateSpeed * GameTime.Delta;
        Transform.EulerAngles = new Vector3(_tiltAngle, _yaw, 0);
    }

    protected override void OnStarted()
    {
        SetMode(CameraMode.Exploration);
        EnableCameraStick(_useCameraStick);
        _camera = Object.Get<MainCamera>();
        _yaw = Transform.EulerAngles.Y;
        _targetPosition = _followTarget?.Position ?? Vector3.Zero; // or the first frame would see a dash from the origin
    }

    protected override void OnFrame() =>
        RotateCamera(new Vector2(CustomInput.GetAxis("Horizontal2"), CustomInput.GetAxis("Vertical2")), isPanning: false);

    protected override void OnLateFrame()
    {
        if (_activeSettings is not { } settings) return;
        var target = _followTarget is { Object.IsDestroyed: false } ? _followTarget : null;
        var velocity = target == null || GameTime.Delta == 0 ? Vector3.Zero : (target.Position - _targetPosition) / GameTime.Delta;
        float share = Share(_camLerpSpeed), pullBack = velocity.Length() * settings.DistanceSpeedFactor;
        if (!_useCameraStick) _tiltAngle = float.Lerp(_tiltAngle, settings.TiltAngle, share);
        _distance = float.Lerp(_distance, settings.Distance + pullBack, share);
        _fov = float.Lerp(_fov, settings.Fov, share);
        _size = float.Lerp(_size, settings.Size + pullBack, share);
        _camera?.View.FieldOfView = _fov;
        _camera?.View.OrthographicHeight = settings.Projection == CameraProjection.Orthographic ? 2 * _size : null;
        if (target == null) return;

        _targetPosition = target.Position;
        _targetLeadOffset = Vector3.Lerp(_targetLeadOffset, velocity * settings.LeadTargetFactor, share);
        if (!_useCameraStick) Turn(settings, target);
        Transform.EulerAngles = new Vector3(_tiltAngle, _yaw, 0);
        Transform.Position = _targetPosition + Vector3.UnitY * _cameraHeightOffset + _targetLeadOffset - Transform.Forward * _distance;
    }

    private static float Share(float rate) => Math.Clamp(1 - MathF.Exp(-rate * GameTime.Delta), 0, 1);

    private void Turn(CameraModeSettings settings, Transform target)
    {
        float heading = settings.RotateToFollow ? target.EulerAngles.Y : _fixedCameraRotation;
        float way = MathUtils.FMod(heading - _yaw + 180, 360) - 180;
        if (!settings.RotateToFollow || MathF.Abs(way) <= _rotateToFollowAngleThreshold) _yaw += way * Share(settings.RotateSpeed);
    }
}
