/*
 * Plays an animation whenever the tutorial service hands over a model, and hides the view when
 * there is none. A model change cancels the run before it and rewinds nothing by itself: the
 * animation is stopped, then started anew if there is something to show. Skipping and reaching the
 * end both lead to the model's OnFinish.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Common.Streams;
using Talvik.Common.Tween;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>Plays a cutscene over whatever is on the screen, to its end or until it is skipped.</summary>
public sealed class IntroCutsceneViewModel : AbstractViewModel<IntroCutsceneModel>
{
    /// <summary>The cutscene. It must not loop.</summary>
    [Authored(Required = true)] private AbstractTweener _animation = null!;
    [Authored(Required = true)] private Button _skipButton = null!;

    [Inject] private readonly FtueService _ftueService = null!;

    private CancellationTokenSource? _showing;

    protected override void OnStarted()
    {
        OnClick(_skipButton, static model => model.OnFinish);
        Keep(_ftueService.ObserveIntroCutsceneModel().Subscribe(model => Model = model));
    }

    protected override void OnDestroyed() => ThreadingUtils.Stop(ref _showing);

    protected override void OnModelChanged()
    {
        // The old token must be cancelled before the animation is stopped, or the earlier run
        // could take that stop for its natural end.
        var token = ThreadingUtils.Restart(ref _showing);
        _animation.Stop();
        if (ShowOrHide()) Play(Model, token).Detach();
    }

    private async Task Play(IntroCutsceneModel model, CancellationToken token)
    {
        await _animation.PlayTask(token);
        // PlayTask may return normally after a cancellation, and a replaced or destroyed cutscene
        // must not report that it is finished.
        if (!token.IsCancellationRequested) model.OnFinish?.Invoke();
    }
}
