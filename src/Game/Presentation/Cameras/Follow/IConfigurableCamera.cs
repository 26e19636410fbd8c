namespace Talvik.Presentation.Cameras;

/// <summary>A camera whose modes can be tuned while the game runs. A mode without settings is left alone.</summary>
public interface IConfigurableCamera
{
    bool UseCameraStick { get; }
    bool InvertTiltControls { get; }

    void EnableCameraStick(bool enable);
    void SetTiltInvert(bool inverted);
    CameraModeSettings? GetModeSettings(CameraMode mode);
    void ToggleAutoRotate(CameraMode mode);
    void SetModeDistance(CameraMode mode, float distance);
    void SetModeAngle(CameraMode mode, float angle);
    void SetProjection(CameraMode mode, CameraProjection projection);
    void SetModeFov(CameraMode mode, float fov);
    void SetModeSize(CameraMode mode, float size);
    void SetModeLeadTargetFactor(CameraMode mode, float leadTargetFactor);
    void SetModeDistanceSpeedFactor(CameraMode mode, float distanceSpeedFactor);
}
