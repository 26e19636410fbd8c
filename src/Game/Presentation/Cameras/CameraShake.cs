using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;

namespace Talvik.Presentation.Cameras;

/// <summary>Lets the camera of its object tremble with the fight.</summary>
public sealed class CameraShake : Behaviour
{
    /// <summary>Degrees at a full shake.</summary>
    [Authored] private float _maxAmplitude = 1;

    [Inject] private readonly CameraService _cameraService = null!;

    protected override void OnStarted()
    {
        if (Object.Get<VirtualCamera>() is { } rig) Keep(_cameraService.CameraShake.Subscribe(shake => rig.Noise = _maxAmplitude * shake));
    }
}
