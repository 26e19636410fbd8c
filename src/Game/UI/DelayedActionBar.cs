/*
 * Runs one cancellable countdown at a time for derived bars. BeginDelay replaces the token source,
 * undoes earlier interval changes, and starts the fade-in and the countdown side by side. Each
 * tween step then updates the fill and the text and applies an interval whose point has just been
 * passed. The shared token source also tells a cancelled countdown whether a newer one has taken
 * over the bar.
 */
using System.Globalization;
using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Streams;
using Talvik.Common.Tween;
using Talvik.Common.UI;

namespace Talvik.UI;

/// <summary>A bar that drains over a given time, shows the seconds left, and changes its colours on the way.</summary>
public abstract class DelayedActionBar : Behaviour
{
    private const float BeforeStart = 1.1f; // above every interval's time, so that one at 1 is entered too

    [Authored] private Image? _bar;
    [Authored] private Label? _timeRemainingText;

    /// <summary>Number format of the seconds left.</summary>
    [Authored] private string _timeRemainingTextFormat = "##";
    [Authored] private CanvasGroup? _canvasGroup;

    /// <summary>Seconds.</summary>
    [Authored] private float _canvasGroupFadeInTime = 0.2f, _canvasGroupFadeOutTime = 0.2f;
    [Authored] private IntervalData[] _intervalDatas = [];

    /// <summary>
    /// Colours from before the first change, kept across countdowns so that each restore returns to
    /// the same ones.
    /// </summary>
    private readonly Dictionary<Graphic, Colour> _originalGraphicColors = [];
    private CancellationTokenSource? _cancellationTokenSource;
    private float _lastRemainingProgress = BeforeStart;
    private AbstractTweener? _lastTweener;

    public void BeginDelay(float delay, bool useScaledTime, bool fadeOutOnCancel)
    {
        var token = ThreadingUtils.Restart(ref _cancellationTokenSource);
        RestoreState();
        UIUtils.Fade(_canvasGroup, fadeIn: true, _canvasGroupFadeInTime, cancellationToken: token, useScaledTime: useScaledTime).Detach();
        CountDown(delay, useScaledTime, fadeOutOnCancel, token).Detach();
    }

    /// <summary>
    /// Interval colours stay as they are until RestoreState runs, at the latest with the next
    /// BeginDelay.
    /// </summary>
    public void EndDelay() => ThreadingUtils.Stop(ref _cancellationTokenSource);

    /// <summary>Takes back what the intervals have changed.</summary>
    public void RestoreState()
    {
        _lastRemainingProgress = BeforeStart;
        foreach (var (graphic, colour) in _originalGraphicColors) graphic.Colour = colour;
        _lastTweener?.Stop();
    }

    protected override void OnStarted() => _canvasGroup?.Alpha = 0;

    protected override void OnDestroyed() => EndDelay();

    private async Task CountDown(float delay, bool useScaledTime, bool fadeOutOnCancel, CancellationToken token)
    {
        _bar?.FillAmount = 1;
        try
        {
            var tween = new TweenParameters(TweenCurve.Linear, EaseEnd.In, delay, delay: 0, useScaledTime: useScaledTime);
            // The tween reports the share passed, from 0 to 1; the bar needs the share left.
            await TweenUtils.TweenTask(tween, passed => Step(1 - passed, delay), cancellationToken: token);
        }
        catch (OperationCanceledException)
        {
            if (_cancellationTokenSource != null) return; // the bar belongs to a newer countdown
        }
        _bar?.FillAmount = 0;
        // A countdown that ran out fades in any case, a cancelled one only if asked to. This fade
        // takes no token, since the countdown's own may already be cancelled.
        if (fadeOutOnCancel || !token.IsCancellationRequested)
            await UIUtils.Fade(_canvasGroup, fadeIn: false, _canvasGroupFadeOutTime, useScaledTime: useScaledTime);
    }

    private void Step(float remaining, float delay)
    {
        _bar?.FillAmount = remaining;
        // With a delay of 10 and 0.42 left, "##" shows 4.2 as "4"; 0.4 seconds give an empty text.
        _timeRemainingText?.Text = (remaining * delay).ToString(_timeRemainingTextFormat, CultureInfo.InvariantCulture);
        // An interval is entered once, when the share left reaches its time. For 0.5, a step from
        // 0.51 to 0.49 enters it; the next, to 0.48, does not, as 0.5 is no longer below 0.49.
        if (Array.Find(_intervalDatas, interval => remaining <= interval.Time && interval.Time < _lastRemainingProgress) is { } entered)
            Apply(entered);
        _lastRemainingProgress = remaining;
    }

    private void Apply(IntervalData interval)
    {
        foreach (var change in interval.GraphicColors)
        {
            if (change.Graphic is not { } graphic) continue;
            // TryAdd keeps the first colour, so a second interval on the same graphic cannot
            // overwrite it with a changed one.
            _originalGraphicColors.TryAdd(graphic, graphic.Colour);
            graphic.Colour = change.Color;
        }
        // The previous tweener stops even if this interval has none of its own.
        _lastTweener?.Stop();
        (_lastTweener = interval.Tweener)?.Play();
    }

    /// <summary>What changes at one point of the countdown.</summary>
    public sealed class IntervalData
    {
        /// <summary>The share of the countdown that is left at that point.</summary>
        public float Time;
        public GraphicColor[] GraphicColors = [];
        public AbstractTweener? Tweener;
    }

    public sealed class GraphicColor
    {
        public Graphic? Graphic;
        public Colour Color;
    }
}
