using Engine.Injection;
using Engine.Objects;
using Talvik.Common.Maths;

namespace Talvik.Presentation.Cameras;

/// <summary>Keeps its object upright and looking the way the camera looks.</summary>
public sealed class Script_Billboard : Behaviour
{
    [Inject] private readonly CameraService _cameraService = null!;

    protected override void OnFrame()
    {
        var cameraDir = _cameraService.MainCamera?.View.Forward.WithY(0) ?? Vector3.Zero;
        if (cameraDir != Vector3.Zero) Transform.Rotation = Angles.LookRotation(cameraDir, Vector3.UnitY);
    }
}
