using Engine.Cameras;
using Engine.Injection;
using Engine.Objects;
using Engine.Rendering;

namespace Talvik.Presentation.Cameras;

/// <summary>A disc on the floor that the player has to see whole: a fight's camera keeps it in the picture, as it does fighters.</summary>
public sealed class KeptInSight : Behaviour
{
    [Inject] private readonly CameraService _cameraService = null!;

    private CameraTarget? _target;

    protected override void OnStarted()
    {
        float radius = Transform.WorldScale;
        if (radius <= GroundSign.Widest) _cameraService.Sights.Add(_target = new CameraTarget { Place = Transform, Weight = 0, Radius = radius });
    }

    protected override void OnDestroyed()
    {
        if (_target != null) _cameraService.Sights.Remove(_target);
    }
}
