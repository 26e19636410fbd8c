/*
 * Samples the frame rate for a while after certain events and sends the average to analytics.
 * FollowPlayer subscribes to the events, each of which starts Measure; that collects what the
 * meter publishes and hands it to Report. All measurements share one meter and one cancellation
 * source, so only the latest runs to its end.
 */
using Engine.Diagnostics;
using Engine.Loop;
using R3;
using Talvik.Analytics;
using Talvik.Chests;
using Talvik.Common.Streams;
using Talvik.Encounters;
using Talvik.Files;
using Talvik.GameContexts;
using Talvik.Rewards;
using Talvik.Roster;

namespace Talvik.Quality;

/// <summary>Reports the frame rate after a run begins and on screens that show heroes. A new measurement cancels the last.</summary>
public sealed class PerformanceMeasurement(EncounterService encounterService, CharacterService characterService,
    RewardService rewardService, ChestService chestService, GameContextService gameContextService, AnalyticsEventService analyticsService,
    AnalyticsService analytics, Device device) : IDisposable
{
    private const float DelayEncounter = 5, EncounterDuration = 20; // seconds of game time
    private const float DelayCharacterScreens = 0, ScreenDuration = 3;

    private readonly FrameRateMeter _meter = new();
    private readonly CompositeDisposable _disposables = [];
    private CancellationTokenSource? _cancellationTokenSource;
    private bool _isPresentationMode;

    public Observable<int> ObserveFPS => _meter.Observe;

    /// <summary>In presentation mode frames are counted only during a measurement.</summary>
    public bool IsPresentationMode
    {
        // Outside presentation mode Measure does not start the meter itself, so false must have
        // been set once before; otherwise no samples arrive and the average is 0.
        set
        {
            _isPresentationMode = value;
            if (!value) _meter.Start();
        }
    }

    public void FollowPlayer()
    {
        var loggedIn = analytics.Initialised.Where(static isReady => isReady); // never, in a scene that was opened directly
        // Portal events before analytics is ready are dropped, not queued.
        _disposables.Add(encounterService.ObservePortalInEvent.SkipUntil(loggedIn)
            .Subscribe(_ => Measure(DelayEncounter, EncounterDuration).Detach()));
        // Emits only once all three sources have given a value. After that, each change that
        // leaves at least one model present starts the measurement afresh.
        _disposables.Add(
            Observable.CombineLatest(characterService.ObserveUpgradeScreenCharacterConfig(), rewardService.ObserveCharacterUnlockModel(),
                chestService.ObserveDungeonResultAnimationModel(), (upgraded, unlocked, result) =>
                    upgraded != null || unlocked != null || result != null)
            .Where(isShown => isShown).Subscribe(_ => Measure(DelayCharacterScreens, ScreenDuration).Detach()));
    }

    public void Dispose()
    {
        _meter.Dispose();
        ThreadingUtils.Stop(ref _cancellationTokenSource);
        _disposables.Dispose();
    }

    private async Task Measure(float delay, float duration)
    {
        // Ends the previous measurement at its wait, so it neither reports nor stops the meter
        // that this one needs.
        var token = ThreadingUtils.Restart(ref _cancellationTokenSource);
        if (_isPresentationMode) _meter.Start();
        await Wait.Seconds(delay, token);
        // The waits run on game time but the report gives real time: at half speed, 20 seconds of
        // waiting are reported as 40.
        double start = GameTime.RealSeconds;
        var samples = new List<int>();
        using (_meter.Observe.Subscribe(samples.Add)) await Wait.Seconds(duration, token);
        Report(samples, GameTime.RealSeconds - start);
        if (_isPresentationMode) _meter.Stop();
    }

    private void Report(List<int> samples, double seconds)
    {
        // Integer division drops the fraction: samples of 60 and 59 average 59.
        int average = samples.Count > 0 ? samples.Sum() / samples.Count : 0;
        // Read when the measurement ends, so it names the scene the player is in by then; empty if
        // the current context has no data.
        string context = gameContextService.CurrentContext?.ContextData?.SceneType.ToString() ?? "";
        Log.Info($"SendDevicePerformanceAction - {context} Average FPS: {average}");
        analyticsService.SendDevicePerformanceAction(device.Id, device.Model, (int)Math.Round(seconds), context, average, null, null, null,
            null, null, null);
    }
}
