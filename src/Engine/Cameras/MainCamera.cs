using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Rendering;

namespace Engine.Cameras;

/// <summary>The eye through which the player sees the world. A virtual camera leads it; else it looks from its own object.</summary>
public sealed class MainCamera : Behaviour
{
    /// <summary>The layers that the camera shows.</summary>
    [Authored] private LayerMask _layers = LayerMask.All;

    [Inject] private readonly CameraSteps _steps = null!;

    public CameraView View { get; } = new();

    protected internal override void OnEnabled()
    {
        View.Layers = _layers;
        _steps.Add(this);
    }

    protected internal override void OnDisabled() => _steps.Remove(this);
}
