/*
 * Lets callers change the rig's stick, tilt and mode settings while it runs. The mode setters find
 * their entry through GetModeSettings and write into that shared object, so whoever holds it sees
 * the change. A mode without an entry is silently ignored.
 */
namespace Talvik.Presentation.Cameras;

public sealed partial class CameraRig : IConfigurableCamera
{
    public bool UseCameraStick => _useCameraStick;
    public bool InvertTiltControls => _invertTiltControls;

    public void EnableCameraStick(bool enable)
    {
        _useCameraStick = enable;
        // The stick's object is optional, and the flag is kept without it.
        _cameraStick?.Object.Active = enable;
    }

    public void SetTiltInvert(bool inverted) => _invertTiltControls = inverted;

    /// <summary>
    /// If two entries name the same mode, the first one is found and changed.
    /// </summary>
    public CameraModeSettings? GetModeSettings(CameraMode mode) => Array.Find(_modeSettings, settings => settings.Mode == mode);

    /// <summary>
    /// XOR with true flips the flag, so a second call restores it.
    /// </summary>
    public void ToggleAutoRotate(CameraMode mode) => GetModeSettings(mode)?.RotateToFollow ^= true;

    public void SetModeDistance(CameraMode mode, float distance) => GetModeSettings(mode)?.Distance = distance;

    public void SetModeAngle(CameraMode mode, float angle) => GetModeSettings(mode)?.TiltAngle = angle;

    public void SetProjection(CameraMode mode, CameraProjection projection) => GetModeSettings(mode)?.Projection = projection;

    public void SetModeFov(CameraMode mode, float fov) => GetModeSettings(mode)?.Fov = fov;

    public void SetModeSize(CameraMode mode, float size) => GetModeSettings(mode)?.Size = size;

    public void SetModeLeadTargetFactor(CameraMode mode, float leadTargetFactor) =>
        GetModeSettings(mode)?.LeadTargetFactor = leadTargetFactor;

    public void SetModeDistanceSpeedFactor(CameraMode mode, float distanceSpeedFactor) =>
        GetModeSettings(mode)?.DistanceSpeedFactor = distanceSpeedFactor;
}
