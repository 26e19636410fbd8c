using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Streams;
using Talvik.Common.UI;

namespace Talvik.Screens.Run;

/// <summary>A notice that fades in, stays and fades out, in real time.</summary>
public abstract class FadingNotice : Behaviour
{
    [Authored(Required = true)] private CanvasGroup _canvasGroup = null!;

    /// <summary>Seconds.</summary>
    [Authored] private float _stayTime = 2, _fadeInTime = 0.25f, _fadeOutTime = 0.25f;

    private CancellationTokenSource? _cancelTaskSource;

    /// <summary>Seconds from its first glimpse to its last.</summary>
    protected float TimeInSight => _fadeInTime + _stayTime + _fadeOutTime;

    protected override void OnDestroyed() => ThreadingUtils.Stop(ref _cancelTaskSource);

    /// <summary>Begins anew if it is being shown.</summary>
    protected Task Show()
    {
        var token = ThreadingUtils.Restart(ref _cancelTaskSource);
        _canvasGroup.Alpha = 0;
        return UIUtils.FadeInOut(_canvasGroup, _fadeInTime, _stayTime, _fadeOutTime, disableOnCompleteOut: true, cancellationToken: token);
    }

    protected void Hide()
    {
        ThreadingUtils.Stop(ref _cancelTaskSource);
        SlowMotionSign.Hide(_canvasGroup);
    }
}
