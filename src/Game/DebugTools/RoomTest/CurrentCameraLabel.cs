/*
 * Follows the camera service's stream from creation on and rewrites the label with each value; a
 * camera that does not exist shows as "Unknown", and without a label nothing is written.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Objects;
using Talvik.Presentation.Cameras;

namespace Talvik.DebugTools.RoomTest;

/// <summary>Writes the name of the active camera.</summary>
public sealed class CurrentCameraLabel : Behaviour
{
    [Authored] private Label? _text;

    [Inject] private readonly CameraService _cameraService = null!;

    protected override void OnCreated() =>
        Keep(_cameraService.ActiveCamera.Subscribe(camera => _text?.Text = camera.Exists() ? camera.Object.Name : "Unknown"));
}
