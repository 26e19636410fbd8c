using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Common.Maths;

namespace Talvik.Presentation.Cameras;

/// <summary>Turns its object towards the player's eye.</summary>
public sealed class BillboardFaceTowardCamera : Behaviour
{
    /// <summary>Keeps the object upright instead of tilting it to the camera.</summary>
    [Authored] private bool _lockPitch;

    [Inject] private readonly CameraService _cameraService = null!;

    private CameraBase? _currentCamera;

    protected override void OnCreated() => Keep(_cameraService.ActiveCamera.Subscribe(camera => _currentCamera = camera));

    protected override void OnFrame()
    {
        if (_currentCamera is not { IsDestroyed: false }) return;
        var eye = _currentCamera.GetTransform().Position;
        if (_lockPitch) Transform.FaceUpright(eye);
        else Transform.LookAt(eye);
    }
}
