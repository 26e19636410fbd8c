using Engine.Loop;
using Engine.Ui;
using Talvik.Common.Maths;
using Talvik.Common.UI;
using Talvik.Time;

namespace Talvik.Screens.Run;

/// <summary>Shows a sign and slows the game while it fades in and stays. The game gets its speed back however the sign ends.</summary>
internal static class SlowMotionSign
{
    public static void Hide(CanvasGroup? sign)
    {
        sign?.Alpha = 0;
        sign?.Object.Active = false;
    }

    /// <param name="seconds">In real time.</param>
    public static async Task Show(CanvasGroup sign, TimeService time, float slowdown, (float FadeIn, float Stay, float FadeOut) seconds,
        CancellationToken token)
    {
        object key = new();
        sign.Alpha = 0;
        time.TimeScaleFactor.AddFactor(key, new MultipleSourceFactor.FactorData(key, slowdown));
        try
        {
            await UIUtils.Fade(sign, fadeIn: true, seconds.FadeIn, cancellationToken: token);
            await Wait.RealSeconds(seconds.Stay, token);
        }
        finally
        {
            time.TimeScaleFactor.RemoveFactor(key, key);
        }
        await UIUtils.Fade(sign, fadeIn: false, seconds.FadeOut, disableOnCompleteOut: true, cancellationToken: token);
    }
}
