using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Build;
using Talvik.Common.Maths;
using Talvik.Common.Services;
using Talvik.Config;
using Talvik.Saves;

namespace Talvik.Time;

/// <summary>The game's clock, and the pace of the game: the product of what everybody who slows, speeds or stops it contributes.</summary>
public sealed class TimeService(IConfigService configService) : ISaveHandler, IInitializable, IDisposable
{
    /// <summary>What counts days lets a clock be wrong by this much: going back and forth within it brings no day twice.</summary>
    public static readonly TimeSpan DayTolerance = TimeSpan.FromDays(3);

    private readonly CurrentValue<float> _timeScale = new(1);
    private readonly CurrentValue<bool> _isPaused = new(false);
    private readonly Event<Unit> _setBack = new();
    private readonly CompositeDisposable _disposables = [];
    private DateTime _lastFrame;
    private bool _debugEnabled;

    /// <summary>The device's universal time plus the debug offset.</summary>
    public DateTime Now => GameTime.UtcNow + DebugTimeOffset;
    public DateTime Today => Now.Date;

    /// <summary>Kept with the save, except in builds for presentation.</summary>
    public TimeSpan DebugTimeOffset { get; private set; }

    public MultipleSourceFactor TimeScaleFactor { get; } = new();
    public Observable<float> TimeScale => _timeScale;
    public bool IsPaused => _isPaused.Value;

    /// <summary>
    /// Real seconds since the start, without those of pauses: for what players look at while the fight is slow, fast or stands still.
    /// </summary>
    public double PlayedSeconds { get; private set; }

    public Observable<bool> ObserveIsPaused() => _isPaused;

    /// <summary>
    /// Tells at once, and again whenever the clock has gone back. A computer's clock may stand years ahead for a while; whoever notes
    /// when something began puts right here what lies ahead now. Else it would stay closed until that date.
    /// </summary>
    public Observable<Unit> ObserveSetBack() => _setBack.Prepend(Unit.Default);

    public void Initialize()
    {
        _disposables.Add(Observable.EveryUpdate().Subscribe(_ =>
        {
            WatchClock();
            if (!IsPaused) PlayedSeconds += GameTime.RealDelta;
        }));
        TimeScaleFactor.OnValueChanged += Apply;
        Apply(TimeScaleFactor.Value);
        _disposables.Add(configService.ObserveConfig<BuildConfig>().Subscribe(config => _debugEnabled = !config.PresentationMode));
    }

    /// <summary>The latest such day that is not after today.</summary>
    public DateTime StartOfWeek(DayOfWeek startDay) => Today.AddDays(-((7 + Today.DayOfWeek - startDay) % 7));

    /// <summary>An offset of more than a century would lead out of the calendar, and counts as none.</summary>
    public void SetDebugTimeOffset(TimeSpan offset) => DebugTimeOffset = Math.Abs(offset.TotalDays) <= 36500 ? offset : TimeSpan.Zero;

    public void PauseGame()
    {
        TimeScaleFactor.AddFactor(this, new MultipleSourceFactor.FactorData(this, 0));
        _isPaused.Value = true;
    }

    public void ResumeGame()
    {
        TimeScaleFactor.RemoveFactor(this, this);
        _isPaused.Value = false;
    }

    public void GetSaveData(SaveData saveData)
    {
        if (_debugEnabled) saveData.DebugTimeSaveData = new DebugTimeSaveData { TimeOffset = DebugTimeOffset };
    }

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        if (_debugEnabled && saveData?.DebugTimeSaveData is { } saved) SetDebugTimeOffset(saved.TimeOffset);
        return Observable.Return(Unit.Default);
    }

    public void Dispose()
    {
        TimeScaleFactor.OnValueChanged -= Apply;
        _disposables.Dispose();
    }

    private void WatchClock()
    {
        bool wentBack = Now < _lastFrame;
        _lastFrame = Now;
        if (wentBack) _setBack.Publish(Unit.Default);
    }

    private void Apply(float scale)
    {
        GameTime.Scale = scale;
        _timeScale.Value = scale;
    }
}
