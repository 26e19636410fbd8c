/*
 * Runs the level-up popup as a routine, started by each pending level-up that DungeonService
 * announces. Hide is the common way out, used at the start, before a restart, at the end and on
 * disabling, so the service's telling flag and the popup are reset together.
 */
using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Tween;
using Talvik.Run;

namespace Talvik.Screens.Realms;

/// <summary>Tells that a realm has risen a level, with a popup that comes and goes by itself.</summary>
public sealed class WorldLevelUpSequence : Behaviour
{
    /// <summary>Seconds before the popup begins to show.</summary>
    [Authored] private float _delay = 2;

    /// <summary>Seconds for which the popup is fully seen.</summary>
    [Authored] private float _popupTime = 1.2f;
    [Authored(Required = true)] private CanvasGroup _levelUpPopupCanvasGroup = null!;
    [Authored] private float _fadeInTime = 0.25f;
    [Authored] private float _fadeOutTime = 0.25f;

    [Inject] private readonly DungeonService _dungeonService = null!;

    private Routine? _sequence;

    public void Hide()
    {
        _sequence?.Stop();
        _levelUpPopupCanvasGroup.Alpha = 0;
        _levelUpPopupCanvasGroup.Object.Active = false;
        _dungeonService.SetTellingLevelUp(false);
    }

    protected override void OnStarted()
    {
        Hide();
        Keep(_dungeonService.ObservePendingWorldLevelUp().Subscribe(_ =>
        {
            // Stops a popup still under way, so that two routines never fade the same group. It
            // has to precede the next line, as it clears the flag set there.
            Hide();
            _dungeonService.SetTellingLevelUp(true);
            _sequence = Run(Play());
        }));
    }

    protected override void OnDisabled() => Hide();

    private IEnumerator Play()
    {
        _levelUpPopupCanvasGroup.Object.Active = true;
        // The popup is already active but transparent during the delay. With the default times it
        // is gone after 2 + 0.25 + 1.2 + 0.25 = 3.7 seconds.
        yield return Fade(0, 1, _delay, _fadeInTime);
        yield return Fade(1, 0, _popupTime, _fadeOutTime);
        Hide();
    }

    private IEnumerator Fade(float from, float to, float delay, float seconds) => TweenUtils.Tween(
        new TweenParameters(TweenCurve.Linear, EaseEnd.In, seconds, delay), from, to, alpha => _levelUpPopupCanvasGroup.Alpha = alpha);
}
