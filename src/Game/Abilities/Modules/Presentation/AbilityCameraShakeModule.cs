using Engine.Content;
using Engine.Injection;
using Talvik.Presentation.Cameras;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Shakes the camera. The cast does not wait for it.</summary>
public sealed class AbilityCameraShakeModule : AbilityModule
{
    [Authored(Min = 0, Max = 1)] private float _shakeAmount;

    /// <summary>Seconds before the shake.</summary>
    [Authored] private float _delay;

    /// <summary>Shakes only when the cast has a target.</summary>
    [Authored] private bool _requireTarget;

    [Inject] private readonly CameraService _cameraService = null!;

    public override void Activate(BaseStats[] targets)
    {
        if (!_requireTarget || targets.Length > 0) Later(_delay, () => _cameraService.ShakeCamera(_shakeAmount));
    }
}
