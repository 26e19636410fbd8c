using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Streams;
using Talvik.Common.UI;

namespace Talvik.Screens.CombatHud;

/// <summary>Comes, stays for a moment and goes. A new one takes the place of the old without a flash.</summary>
public abstract class CastBanner : Behaviour
{
    [Authored(Required = true)] private CanvasGroup _canvasGroup = null!;
    [Authored] private float _fadeInTime = 0.2f;
    [Authored] private float _stayTime = 1;
    [Authored] private float _fadeOutTime = 0.2f;

    private CancellationTokenSource? _cancellationTokenSource;
    private bool _initialised;

    protected void Show()
    {
        _initialised = true;
        var token = ThreadingUtils.Restart(ref _cancellationTokenSource);
        UIUtils.FadeInOut(_canvasGroup, _fadeInTime, _stayTime, _fadeOutTime, Object, disableOnCompleteOut: true, token).Detach();
    }

    /// <summary>What was asked for before the start stays.</summary>
    protected override void OnStarted()
    {
        if (_initialised) return;
        _canvasGroup.Alpha = 0;
        Object.Active = false;
    }

    protected override void OnDestroyed() => ThreadingUtils.CancelAndDispose(_cancellationTokenSource);
}
