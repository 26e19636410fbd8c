using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Streams;
using Talvik.Common.UI;

namespace Talvik.Screens.CombatHud;

/// <summary>A banner that fades in, stays and fades out. A new show goes on from the current opacity.</summary>
public abstract class CastBanner : Behaviour
{
    [Authored(Required = true)] private CanvasGroup _canvasGroup = null!;
    [Authored] private float _fadeInTime = 0.2f;
    [Authored] private float _stayTime = 1;
    [Authored] private float _fadeOutTime = 0.2f;

    private CancellationTokenSource? _cancellationTokenSource;
    private bool _initialised;

    /// <param name="inGameTime">Its time runs faster in a fast fight.</param>
    /// <param name="stayTime">Left out, it is the usual one.</param>
    protected void Show(bool inGameTime = false, float? stayTime = null)
    {
        _initialised = true;
        var token = ThreadingUtils.Restart(ref _cancellationTokenSource);
        UIUtils.FadeInOut(_canvasGroup, _fadeInTime, stayTime ?? _stayTime, _fadeOutTime, Object, disableOnCompleteOut: true, token, inGameTime)
            .Detach();
    }

    /// <summary>At once: something else has to be read.</summary>
    protected void Hide()
    {
        ThreadingUtils.Restart(ref _cancellationTokenSource);
        _canvasGroup.Alpha = 0;
        Object.Active = false;
    }

    /// <summary>A show that was asked for before the start stays visible.</summary>
    protected override void OnStarted()
    {
        if (_initialised) return;
        _canvasGroup.Alpha = 0;
        Object.Active = false;
    }

    protected override void OnDestroyed() => ThreadingUtils.CancelAndDispose(_cancellationTokenSource);
}
