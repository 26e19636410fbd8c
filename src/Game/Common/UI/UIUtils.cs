using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.UI;

/// <summary>Motions of the interface that need no authored parameters. A cancelled one leaves its last value.</summary>
public static partial class UIUtils
{
    /// <summary>Shows or hides a group. It goes on from how solid the group is now, at the same pace.</summary>
    /// <param name="sceneObject">What is switched on and off with it, if not the group's own object.</param>
    /// <param name="disableOnCompleteOut">Switches the object off when it has become invisible.</param>
    public static async Task Fade(CanvasGroup? canvasGroup, bool fadeIn, float fadeTime, float delayTime = 0,
        SceneObject? sceneObject = null, bool disableOnCompleteOut = false, CancellationToken cancellationToken = default,
        bool useScaledTime = false)
    {
        if (EngineObjectUtils.IsNull(canvasGroup)) return;
        sceneObject ??= canvasGroup.Object;
        if (delayTime > 0) await Wait.Seconds(delayTime, useScaledTime, cancellationToken);
        if (IsGone()) return;

        if (fadeIn) sceneObject.Active = true;
        else if (!sceneObject.ActiveInScene)
        {
            canvasGroup.Alpha = 0;
            return;
        }
        float elapsed = (fadeIn ? canvasGroup.Alpha : 1 - canvasGroup.Alpha) * fadeTime;
        while (fadeTime > 0 && elapsed <= fadeTime)
        {
            if (IsGone()) return;
            canvasGroup.Alpha = fadeIn ? elapsed / fadeTime : 1 - elapsed / fadeTime;
            await Wait.NextFrame(cancellationToken);
            elapsed += Delta(useScaledTime);
        }
        if (IsGone()) return;
        canvasGroup.Alpha = fadeIn ? 1 : 0;
        if (!fadeIn && disableOnCompleteOut) sceneObject.Active = false;

        bool IsGone() => EngineObjectUtils.IsNull(canvasGroup) || EngineObjectUtils.IsNull(sceneObject);
    }

    public static async Task FadeInOut(CanvasGroup? canvasGroup, float fadeInTime, float stayTime, float fadeOutTime,
        SceneObject? sceneObject = null, bool disableOnCompleteOut = false, CancellationToken cancellationToken = default,
        bool useScaledTime = false)
    {
        await Fade(canvasGroup, true, fadeInTime, 0, sceneObject, false, cancellationToken, useScaledTime);
        if (stayTime > 0) await Wait.Seconds(stayTime, useScaledTime, cancellationToken);
        await Fade(canvasGroup, false, fadeOutTime, 0, sceneObject, disableOnCompleteOut, cancellationToken, useScaledTime);
    }

    /// <param name="speedBased">The time is a speed instead, in units a second.</param>
    public static Task Tween(Func<float> get, Action<float> set, float targetValue, bool speedBased, float timeValue, Curve? curve = null,
        CancellationToken cancellationToken = default, bool useScaledTime = false) =>
        Tween(get, set, () => targetValue, speedBased, timeValue, curve, cancellationToken, useScaledTime);

    /// <summary>Follows a target that may move meanwhile.</summary>
    public static async Task Tween(Func<float> get, Action<float> set, Func<float> targetValueFn, bool speedBased, float timeValue,
        Curve? curve = null, CancellationToken cancellationToken = default, bool useScaledTime = false)
    {
        float target = targetValueFn();
        if (timeValue == 0)
        {
            set(target);
            return;
        }
        float start = get(), duration = speedBased ? MathF.Abs(start - target) / timeValue : timeValue;
        for (float elapsed = Delta(useScaledTime); elapsed < duration; elapsed += Delta(useScaledTime))
        {
            float fraction = elapsed / duration;
            set(MathUtils.Lerp(start, targetValueFn(), curve?.At(fraction) ?? fraction));
            await Wait.NextFrame(cancellationToken);
        }
        set(targetValueFn());
    }

    private static float Delta(bool scaled) => scaled ? GameTime.Delta : GameTime.RealDelta;
}
