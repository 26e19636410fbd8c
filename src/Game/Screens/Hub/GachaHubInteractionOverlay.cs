/*
 * Adds a countdown to the base label: a stream stores the recharge time, and each frame compares
 * it with the clock but touches the text only when the whole second changes.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Gacha;
using Talvik.Time;

namespace Talvik.Screens.Hub;

/// <summary>The label over the locker hall, which also counts down to the next free locker.</summary>
public sealed class GachaHubInteractionOverlay : HubInteractionOverlay
{
    /// <summary>Shown while the free locker recharges.</summary>
    [Authored(Required = true)] private SceneObject _freeGacha = null!;
    [Authored(Required = true)] private Label _freeGachaRechargeTimeText = null!;

    [Inject] private readonly GachaService _gachaService = null!;
    [Inject] private readonly TimeService _timeService = null!;

    private DateTime _rechargeTime;
    /// <summary>
    /// Null until the first frame, so that even -1 differs from it and the panel is set at least
    /// once.
    /// </summary>
    private long? _shownSeconds;

    protected override void OnCreated()
    {
        base.OnCreated();
        Keep(_gachaService.ObserveFreeGachaRechargeTime().Subscribe(time => _rechargeTime = time));
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        var remaining = _rechargeTime - _timeService.Now;
        // Fractions are cut off: 0.4 seconds left give 0 and still show the countdown, while -1
        // stands for a time already reached and hides it.
        long seconds = remaining > TimeSpan.Zero ? (long)remaining.TotalSeconds : -1;
        if (seconds == _shownSeconds) return;
        _shownSeconds = seconds;
        _freeGachaRechargeTimeText.Text = seconds < 0 ? "" : "In " + TimerLabel.FormatTimeSpan(remaining);
        _freeGacha.Active = seconds >= 0;
    }
}
