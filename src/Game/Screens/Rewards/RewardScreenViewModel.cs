using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Rewards;
using Talvik.UI;

namespace Talvik.Screens.Rewards;

/// <summary>A step of a reward sequence: open while the reward service holds a model for it.</summary>
public abstract class RewardScreenViewModel<T> : AbstractViewModel<T> where T : RewardScreenModel
{
    /// <summary>None on a screen that only leaves by itself.</summary>
    [Authored] private Button? _dismissButton;

    [Inject] private readonly RewardService _rewardService = null!;

    private Routine? _closeTimer;

    protected abstract Observable<T?> Models(RewardService rewards);

    protected abstract void Show(T model);

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => () => OnDismissed(model));
        Keep(Models(_rewardService).Subscribe(model => Model = model));
    }

    /// <summary>The player has clicked the screen away.</summary>
    protected virtual void OnDismissed(T model) => model.DismissClicked?.Invoke();

    protected sealed override void OnModelChanged()
    {
        _closeTimer?.Stop();
        Object.Active = false; // a model that follows another at once makes its entrance too
        if (ShowOrHide()) Show(Model);
    }

    /// <summary>Dismisses the present model after seconds of game time, unless the player is faster.</summary>
    protected void CloseAfter(float seconds) => _closeTimer = Run(Close(seconds));

    private IEnumerator Close(float seconds)
    {
        yield return new Pause(seconds);
        Model?.DismissClicked?.Invoke();
    }
}
