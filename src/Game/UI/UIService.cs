using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Common.Streams;
using Talvik.Common.Tween;

namespace Talvik.UI;

/// <summary>State that all scenes share: the visible parts of the HUD, the fade to black, and whether input is blocked.</summary>
/// <param name="fadeToBlackTween">A fade from clear to black.</param>
public sealed class UIService(TweenParameters fadeToBlackTween)
{
    private readonly CurrentValue<HudElement> _hudVisbility = new(HudElement.All);
    private readonly CurrentValue<bool> _isHudAway = new(false);
    private readonly CurrentValue<float> _fadeToBlackProgress = new(0);
    private readonly CurrentValue<bool> _inputBlocked = new(false);
    private readonly Event<Unit> _hudCovered = new();
    private readonly HashSet<object> _inputBlockSources = new(ReferenceEqualityComparer.Instance);
    private CancellationTokenSource? _fadeOutCancelToken;
    private double _noticesUntil;

    public Observable<HudElement> ObserveHudVisible() =>
        _hudVisbility.CombineLatest(_isHudAway, static (visible, isAway) => isAway ? HudElement.None : visible).DistinctUntilChanged();

    /// <summary>
    /// Fires whenever the player's controls are hidden or covered, which closes the map, the bag, the quest folder and the chart.
    /// </summary>
    public Observable<Unit> ObservePlayerHudHidden() =>
        _hudVisbility.Where(static visible => !visible.HasFlag(HudElement.Player)).AsUnitObservable().Merge(_hudCovered);

    /// <summary>Somebody begins to speak in a run. Until the end of the talk no click reaches what is open below it.</summary>
    public void CoverPlayerHud() => _hudCovered.Publish(Unit.Default);

    public void SetHudVisibility(HudElement visible) => _hudVisbility.Value = visible;

    /// <summary>Clears the picture of all parts of the HUD for the time of a talk, whatever else shows or hides them.</summary>
    public void TakeHudAway(bool isAway) => _isHudAway.Value = isAway;

    /// <summary>Something tells about the place that the player has come to: whoever has time waits with their own words.</summary>
    public bool IsNoticeShown => GameTime.RealSeconds < _noticesUntil;

    /// <summary>What comes by itself comes one after the other.</summary>
    /// <param name="time">Real seconds for which it will be seen.</param>
    /// <returns>Real seconds until its turn.</returns>
    public float QueueNotice(float time)
    {
        double begin = Math.Max(_noticesUntil, GameTime.RealSeconds);
        _noticesUntil = begin + time;
        return (float)(begin - GameTime.RealSeconds);
    }

    /// <summary>Nothing can be seen of the place.</summary>
    public bool IsBlack => _fadeToBlackProgress.Value >= 1;

    /// <summary>From 0, clear, to 1, black.</summary>
    public Observable<float> ObserveFadeToBlackProgress() => _fadeToBlackProgress;

    /// <summary>Goes on from how black it is now, at the same pace. A fade that another one replaces ends cancelled.</summary>
    public Task FadeToBlack(bool on, bool instant)
    {
        var token = ThreadingUtils.Restart(ref _fadeOutCancelToken);
        float from = _fadeToBlackProgress.Value, to = on ? 1 : 0;
        var tween = fadeToBlackTween.WithDuration(fadeToBlackTween.Duration * MathF.Abs(to - from));
        if (instant || tween.Duration == 0)
        {
            _fadeToBlackProgress.Value = to;
            return Task.CompletedTask;
        }
        return TweenUtils.TweenTask(tween, from, to, progress => _fadeToBlackProgress.Value = progress, cancellationToken: token);
    }

    /// <summary>A fade for sequences that have to go on even when another fade replaces theirs.</summary>
    public async Task FadeToBlackOrBeReplaced(bool on)
    {
        try
        {
            await FadeToBlack(on, instant: false);
        }
        catch (OperationCanceledException)
        {
        }
    }

    public Observable<bool> ObserveInputBlocked() => _inputBlocked;

    /// <param name="source">Who blocks. The player may act when nobody does.</param>
    public void BlockInput(object source, bool block)
    {
        if (block) _inputBlockSources.Add(source);
        else _inputBlockSources.Remove(source);
        _inputBlocked.Value = _inputBlockSources.Count > 0;
    }
}
