/*
 * Sets the program to 60 frames per second, or 30 while the battery saver is on, and passes on the
 * measured rate. Initialize sets the full rate, keeps the measurement's presentation mode in step
 * with the build configuration and starts the measurement; Dispose ends that subscription and the
 * measurement.
 */
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Build;
using Talvik.Common.Services;
using Talvik.Config;

namespace Talvik.Quality;

/// <summary>Sets the target frame rate, and starts the measurements of the real one.</summary>
public sealed class QualityService(HostProgram program, IConfigService configService, PerformanceMeasurement measurement)
    : IInitializable, IDisposable
{
    private const int FullFrameRate = 60, SavingFrameRate = 30;

    private readonly CurrentValue<bool> _batterySaverEnabled = new(false);
    private IDisposable? _subscription;

    public bool BatterySaverEnabled => _batterySaverEnabled.Value;

    public Observable<bool> ObserveBatterySaverEnabled() => _batterySaverEnabled;

    /// <summary>The measured frames per second, published every 30 frames.</summary>
    public Observable<int> ObserveFPS() => measurement.ObserveFPS;

    public void Initialize()
    {
        SetFPS(FullFrameRate);
        _subscription = configService.ObserveConfig<BuildConfig>()
            .Subscribe(config => measurement.IsPresentationMode = config.PresentationMode);
        measurement.FollowPlayer();
    }

    /// <summary>
    /// Leaves the battery saver flag alone, so the next toggle overwrites a rate set here.
    /// </summary>
    public void SetFPS(int targetFrameRate) => program.FrameRate = targetFrameRate;

    public void ToggleBatterySaver(bool batterySaverOn)
    {
        _batterySaverEnabled.Value = batterySaverOn;
        SetFPS(batterySaverOn ? SavingFrameRate : FullFrameRate);
    }

    public void Dispose()
    {
        // Null if Initialize never ran.
        _subscription?.Dispose();
        measurement.Dispose();
    }
}
