/*
 * Shows one of three layouts for a download, which are loading, progress and retry, and cycles
 * through hints beside them. Each model passes through OnModelChanged, which sets the layouts and
 * figures and then hands the hints to UpdateHints. That starts the CycleHints routine or stops it,
 * and the routine runs on across models, reading the current one at each turn.
 */
using System.Collections;
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Tween;
using Talvik.Hints;
using Talvik.Scenes;
using Talvik.Screens.Story;
using Talvik.UI;

namespace Talvik.Screens.Menus;

/// <summary>Shows how a download goes, with hints to read meanwhile, or that it has to be tried again.</summary>
public sealed class AssetDownloadScreenViewModel : AbstractViewModel<AssetDownloadScreenModel>
{
    /// <summary>
    /// 1024 times 1024. Being a float it also keeps the fraction in the division: 1572864 bytes are
    /// shown as 1.50.
    /// </summary>
    private const float BytesOfMegabyte = 1048576;

    /// <summary>Shown while nothing has to be downloaded.</summary>
    [Authored(Required = true)] private SceneObject _loadingLayout = null!;
    [Authored(Required = true)] private SceneObject _progressLayout = null!;
    [Authored(Required = true)] private SceneObject _retryLayout = null!;
    [Authored(Required = true)] private Button _retryButton = null!;
    [Authored(Required = true)] private Label _retryLabel = null!;
    [Authored(Required = true)] private Label _progressText = null!;
    [Authored(Required = true)] private Label _downloadSizeText = null!;
    [Authored(Required = true)] private Image _progressBar = null!;
    [Authored(Required = true)] private HintViewModel _hintViewModel = null!;

    /// <summary>The animations that show and hide a hint.</summary>
    [Authored] private AbstractTweener? _showHintAnimation;
    [Authored] private AbstractTweener? _hideHintAnimation;

    /// <summary>
    /// Outlives the routine, so a later run goes on with the next hint in line rather than the
    /// first.
    /// </summary>
    private int _currentHint;
    private Routine? _hintRoutine;

    protected override void OnStarted() => OnClick(_retryButton, model => model.OnRetryClicked);

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        // Retry wins over the other two layouts, and the total decides between those: 0 bytes
        // means loading, more means progress. The size label follows the total alone, so it can
        // stay on during a retry.
        bool fetches = Model.TotalBytes > 0;
        ScreenMotion.Switch(_loadingLayout, !fetches && !Model.ShowRetry);
        ScreenMotion.Switch(_progressLayout, fetches && !Model.ShowRetry);
        ScreenMotion.Switch(_retryLayout, Model.ShowRetry);
        ScreenMotion.Switch(_downloadSizeText.Object, fetches);
        _retryLabel.Text = Model.RetryReason;
        // Rounded down, so that 0.999 reads 99% and 100% appears only once the progress is full.
        _progressText.Text = $"{MathF.Floor(Model.Progress * 100)}%";
        _downloadSizeText.Text = $"{Model.DownloadedBytes / BytesOfMegabyte:0.00} / {Model.TotalBytes / BytesOfMegabyte:0.00}MB";
        _progressBar.FillAmount = Model.Progress;
        UpdateHints(Model.Hints);
    }

    /// <summary>The hints go on while models change, and begin again after a time without any.</summary>
    private void UpdateHints(List<HintModel>? hints)
    {
        // Null stops the cycle at once. An empty list does not; the routine ends by itself when it
        // next looks at the list. A new routine starts only when none is still going, as two would
        // fight over the same hint view.
        if (hints == null)
        {
            _hintRoutine?.Stop();
            if (_hintViewModel.Model == null) _hintViewModel.Model = null; // hides what has nothing to say yet
        }
        else if (hints.Count > 0 && _hintRoutine is not { Ended: false } && Runs) _hintRoutine = Run(CycleHints());
    }

    private IEnumerator CycleHints()
    {
        while (Model?.Hints is { Count: > 0 } hints)
        {
            // The list may have become shorter since the last turn, so the index is wrapped here
            // too: index 4 in a list of 3 shows the hint at 1.
            _hintViewModel.Model = hints[_currentHint % hints.Count];
            _hintViewModel.Object.Active = true;
            yield return PlayToEnd(_showHintAnimation);
            yield return new Pause(Model.HintDuration);
            yield return PlayToEnd(_hideHintAnimation);
            _currentHint = (_currentHint + 1) % hints.Count;
        }
    }

    /// <summary>
    /// Waits frame by frame until the animation is over. Without an animation it ends immediately,
    /// and the hint simply appears or goes.
    /// </summary>
    private static IEnumerator PlayToEnd(AbstractTweener? animation)
    {
        if (animation == null) yield break;
        animation.Play();
        while (animation.Playing) yield return null;
    }
}
