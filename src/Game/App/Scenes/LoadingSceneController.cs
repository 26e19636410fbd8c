using Engine.Animation;
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Analytics;
using Talvik.Common.Tween;
using Talvik.Delivery;
using Talvik.Hints;
using Talvik.UI;

namespace Talvik.Scenes;

/// <summary>Covers the screen while scenes change, and shows downloads for the next one. Runs on real time.</summary>
public sealed class LoadingSceneController : Behaviour
{
    private const string LoadingStartTrigger = "LoadingStart", LoadingCompleteTrigger = "LoadingComplete";
    private const string LoadingStartedTag = "loadingStarted", LoadingCompletedTag = "loadingCompleted";
    private const float DetourTime = 2.5f;

    /// <summary>
    /// A run that is still darker than this, as a share of full ink, keeps the cover on, but for no longer than so many seconds.
    /// </summary>
    private const float Dark = 0.3f, LongestDark = 10;

    [Authored(Required = true)] private TweenAnimator _transitionAnimator = null!;
    [Authored(Required = true)] private AbstractViewModel<AssetDownloadScreenModel> _assetDownloadScreen = null!;

    /// <summary>Seconds that each hint is shown.</summary>
    [Authored] private float _hintDuration = 4;

    /// <summary>The group that fades the download screen in and out.</summary>
    [Authored(Required = true)] private CanvasGroup _canvasGroup = null!;
    [Authored] private TweenParameters _fadeTween = new();

    /// <summary>Seconds after which a download is shown. The hint of a quicker one would be gone before it is read.</summary>
    [Authored] private float _quickDownload = 0.5f;

    /// <summary>Seconds that a download may take.</summary>
    [Authored] private float _assetDownloadTimeout = 60;

    /// <summary>The least time that a change of scenes takes, in seconds.</summary>
    [Authored] private float _minimumLoadTime = 1;

    /// <summary>Notice shown when the wanted scene failed to load and the player is sent to the courtyard.</summary>
    [Authored(Required = true)] private SceneObject _detourNotice = null!;

    [Inject] private readonly ContentCatalogue _catalogue = null!;
    [Inject] private readonly HintService _hintService = null!;
    [Inject] private readonly UIService _uiService = null!;
    [Inject] private readonly AnalyticsEventService _analyticsEventService = null!;

    private double _loadingStartedTime;
    private float _darkness;
    private bool _loadingStarted, _loadingCompleted, _started, _finished, _assetsDownloaded;
    private ShownDownload _download = null!;

    public void Reset()
    {
        _loadingStarted = _loadingCompleted = false;
        _transitionAnimator.States.ResetTrigger(LoadingStartTrigger);
        _transitionAnimator.States.ResetTrigger(LoadingCompleteTrigger);
    }

    /// <summary>Ends when the screen is covered and the dependency, if any, is there.</summary>
    /// <param name="loadingStartedTime">In real seconds of the game's clock.</param>
    public async Task LoadingStarted(double loadingStartedTime, ContentReference? dependency)
    {
        _loadingStartedTime = loadingStartedTime;
        _assetsDownloaded = dependency == null;
        if (!_loadingStarted) _transitionAnimator.States.SetTrigger(LoadingStartTrigger);
        _loadingStarted = true;
        await Wait.Until(() => _started);
        _assetDownloadScreen.Object.Active = dependency != null;
        if (dependency is not { } wanted) return;
        DownloadAssets(wanted).Detach();
        await Wait.Until(() => _assetsDownloaded);
    }

    /// <summary>Ends when the new scene is uncovered, and not before the minimum time is over.</summary>
    public async Task LoadingCompleted()
    {
        await Wait.NextFrame(); // the new scene darkens itself when it starts
        double latest = GameTime.RealSeconds + LongestDark;
        await Wait.Until(() => _darkness <= Dark || GameTime.RealSeconds > latest);
        if (_canvasGroup.Alpha > 0) await TweenUtils.TweenTask(_fadeTween, _canvasGroup.Alpha, 0, alpha => _canvasGroup.Alpha = alpha);
        if (!_loadingCompleted) _transitionAnimator.States.SetTrigger(LoadingCompleteTrigger);
        _loadingCompleted = true;
        await Wait.Until(() => GameTime.RealSeconds > _loadingStartedTime + _minimumLoadTime);
        await Wait.Until(() => _finished);
    }

    /// <summary>Shows for a moment that the wanted scene could not be loaded.</summary>
    public async Task ShowDetour()
    {
        _detourNotice.Active = true;
        await Wait.RealSeconds(DetourTime);
    }

    protected override void OnCreated()
    {
        _download = new ShownDownload(_catalogue, _hintService, _assetDownloadScreen, _hintDuration, _assetDownloadTimeout);
        _transitionAnimator.States.Exited += Note;
        Keep(_uiService.ObserveFadeToBlackProgress().Subscribe(darkness => _darkness = darkness));
    }

    private void Note(AnimationState left)
    {
        if (left.Tag == LoadingStartedTag) _started = true;
        else if (left.Tag == LoadingCompletedTag) _finished = true;
    }

    /// <summary>One attempt at the download. The change of scenes waits until an attempt succeeds.</summary>
    private async Task DownloadAssets(ContentReference assets)
    {
        _download.ShowWaiting();
        ShowSlowDownload().Detach();
        double started = GameTime.RealSeconds;
        if (await _download.Fetch(assets, () => DownloadAssets(assets).Detach()) is not { } phase) return;
        _analyticsEventService.SendAppLoadingAction("load_level", phase, GameTime.MillisecondsSince(started),
            GameTime.MillisecondsSince(_loadingStartedTime), isFirstBoot: false);
        _assetsDownloaded = true;
    }

    private async Task ShowSlowDownload()
    {
        await Wait.RealSeconds(_quickDownload);
        if (!_assetsDownloaded) await TweenUtils.TweenTask(_fadeTween, _canvasGroup.Alpha, 1, alpha => _canvasGroup.Alpha = alpha);
    }
}
