using Engine.Injection;
using Engine.Objects;
using Engine.Rendering;

namespace Talvik.Presentation.Cameras;

/// <summary>A disc on the floor that the player has to see whole: a fight's camera keeps it in the picture, as it does fighters.</summary>
public sealed class KeptInSight : Behaviour
{
    [Inject] private readonly CameraService _cameraService = null!;

    protected override void OnStarted()
    {
        float radius = Transform.WorldScale;
        if (radius <= GroundSign.Widest) Keep(_cameraService.KeepInSight(Transform, radius));
    }
}
