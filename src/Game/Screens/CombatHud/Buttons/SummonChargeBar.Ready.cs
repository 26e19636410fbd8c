using Engine.Loop;
using Talvik.Common.Streams;
using Talvik.Common.UI;

namespace Talvik.Screens.CombatHud;

// A full gauge that nobody uses calls attention to itself, and again in each fight.
public sealed partial class SummonChargeBar
{
    private async Task IdleFeedback()
    {
        var token = ThreadingUtils.Restart(ref _idlingCancellationTokenSource);
        await Wait.RealSeconds(_idleDelay, token);
        _readyCtaObject?.Active = true;
        await UIUtils.Fade(_readyCtaCanvasGroup, true, _idleFadeIn, cancellationToken: token);
        await Wait.RealSeconds(_idleStayTime, token);
        await UIUtils.Fade(_readyCtaCanvasGroup, false, _idleFadeOut, disableOnCompleteOut: true, cancellationToken: token);
        _readyCtaObject?.Active = false;
    }

    /// <summary>The prompt fades out without a token, since every charge update cancels the prompt's own.</summary>
    private void RemoveIdleFeedback()
    {
        ThreadingUtils.Stop(ref _idlingCancellationTokenSource);
        _readyCtaObject?.Active = false;
        UIUtils.Fade(_readyCtaCanvasGroup, false, _idleFadeOut, disableOnCompleteOut: true).Detach();
    }

    private void SetIdleFeedbackInitialState()
    {
        _readyCtaObject?.Active = false;
        if (_readyCtaCanvasGroup == null) return;
        _readyCtaCanvasGroup.Alpha = 0;
        _readyCtaCanvasGroup.Object.Active = false;
    }
}
