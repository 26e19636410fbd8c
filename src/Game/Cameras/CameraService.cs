using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Config;
using Talvik.Installers;

namespace Talvik.Cameras;

// STAND-IN: which camera is active, and what the player does to it
/// <summary>Knows how strongly the cameras shake.</summary>
public sealed class CameraService(IConfigService configService) : IInitializable, ITickable, IDisposable
{
    private readonly CurrentValue<float> _cameraShake = new(0);
    private CameraConfig _config;
    private IDisposable? _following;

    /// <summary>From 0, at rest, to 1.</summary>
    public Observable<float> CameraShake => _cameraShake.Select(level => MathF.Pow(level, _config.ShakeCurvePower));

    public void Initialize() => _following = configService.ObserveConfig<CameraConfig>().Subscribe(config => _config = config);

    /// <summary>Several add up, to a full shake at most.</summary>
    public void ShakeCamera(float amount) => _cameraShake.Value = Math.Min(_cameraShake.Value + amount, 1);

    /// <summary>The shaking dies away in game time.</summary>
    public void Tick()
    {
        if (_cameraShake.Value > 0) _cameraShake.Value = Math.Max(_cameraShake.Value - _config.ShakeResetSpeed * GameTime.Delta, 0);
    }

    public void Dispose() => _following?.Dispose();
}
