using System.Collections;
using System.Globalization;
using System.Numerics;
using R3;

namespace Talvik.DebugTools.RoomTest;

/// <summary>Writes the name of the active camera.</summary>
public sealed class CurrentCameraLabel : Behaviour
{
    [Authored] private Label? _text;

    [Inject] private readonly CameraService _cameraService = null!;

    protected override void OnCreated() =>
        Keep(_cameraService.ActiveCamera.Subscribe(camera => _text?.Text = camera.Exists() ? camera.Object.Name : "Unknown"));
}
