using Engine.Cameras;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Collections;
using Talvik.Common.Services;
using Talvik.Config;

namespace Talvik.Presentation.Cameras;

/// <summary>Knows through which camera the player looks, and how strongly it shakes.</summary>
public sealed class CameraService(IConfigService configService, CameraSteps cameras) : IInitializable, ITickable, IDisposable
{
    private readonly CurrentValue<CameraBase?> _activeCamera = new(null);
    private readonly CurrentValue<float> _cameraShake = new(0);
    private readonly WatchedSet<CameraTarget> _sights = new();
    private CameraConfig _config;
    private Vector2 _cameraDelta;
    private MainCamera? _mainCamera;
    private IDisposable? _following;

    /// <summary>The main camera, also while it is disabled, so that world positions can still be mapped to the screen.</summary>
    public MainCamera? MainCamera => _mainCamera is { IsDestroyed: false } ? _mainCamera : _mainCamera = cameras.Main;

    /// <summary>The camera that a scene reported last. It may have been destroyed with its scene.</summary>
    public CameraBase? ActiveCameraValue => _activeCamera.Value;
    public Observable<CameraBase?> ActiveCamera => _activeCamera;

    /// <summary>The shake's strength, from 0 at rest to 1.</summary>
    public Observable<float> CameraShake => _cameraShake.Select(level => level > 0 ? MathF.Pow(level, _config.ShakeCurvePower) : 0);

    /// <summary>What a fight's camera keeps in the picture beside the fighters.</summary>
    public Observable<CameraTarget[]> ObserveSights => _sights.ObserveValues;
    public CameraTarget[] Sights => _sights.Values;

    public bool IsPanningCamera { get; set; }
    public Vector2 CameraRelativeInput { get; set; }

    public void Initialize() => _following = configService.ObserveConfig<CameraConfig>().Subscribe(config => _config = config);

    public void OnActiveCameraChanged(CameraBase camera) => _activeCamera.Value = camera;

    /// <summary>Makes the picture of a fight wide enough for something, until the result is disposed of.</summary>
    /// <param name="radius">Metres around it.</param>
    /// <param name="height">Metres above it.</param>
    public IDisposable KeepInSight(Transform? place, float radius = 1, float height = 0)
    {
        var sight = new CameraTarget { Place = place, Weight = 0, Radius = radius, Height = height };
        _sights.Add(sight);
        return Disposable.Create(() => _sights.Remove(sight));
    }

    /// <summary>Adds to the shake's strength, up to 1.</summary>
    public void ShakeCamera(float amount) => _cameraShake.Value = Math.Min(_cameraShake.Value + amount, 1);

    /// <summary>Whether the player may turn the view.</summary>
    public Observable<bool> IsCameraLookEnabled() =>
        _activeCamera.Select(static camera => camera?.RotationEnabledObservable ?? Observable.Return(false)).Switch();

    public void AddCameraDelta(Vector2 amount) => _cameraDelta += amount;

    /// <summary>Returns the sum of the deltas added since the last call.</summary>
    public Vector2 ReadCameraDelta()
    {
        var delta = _cameraDelta;
        _cameraDelta = Vector2.Zero;
        return delta;
    }

    /// <summary>The shaking dies away in game time.</summary>
    public void Tick()
    {
        if (_cameraShake.Value > 0) _cameraShake.Value = Math.Max(_cameraShake.Value - _config.ShakeResetSpeed * GameTime.Delta, 0);
    }

    public void Dispose() => _following?.Dispose();
}
