/*
 * Shows a daily challenge as a note with its objective, progress and rewards, and swaps the tabs
 * for the claim button once the target is reached. A click on that button first plays the fall and
 * then calls the claim callback of the challenge that was clicked. The pool class at the end gives
 * the board a list of such notes.
 */
using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Challenges;
using Talvik.Common.Tween;
using Talvik.Quests;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>One challenge, as a note on the board.</summary>
public sealed class DailyChallengeViewModel : AbstractViewModel<DailyChallengeModel>
{
    [Authored(Required = true)] private Label _objectiveLabel = null!;
    [Authored(Required = true)] private Label _progressLabel = null!;
    [Authored(Required = true)] private Label _targetLabel = null!;
    [Authored(Required = true)] private Image _progressBar = null!;

    /// <summary>Shown while the challenge can be claimed.</summary>
    [Authored(Required = true)] private SceneObject _completeFrame = null!;

    /// <summary>The tear-off tabs, which make way for Claim.</summary>
    [Authored(Required = true)] private SceneObject _tabs = null!;
    [Authored(Required = true)] private Sprite _openBar = null!;
    [Authored(Required = true)] private Sprite _completeBar = null!;
    [Authored(Required = true)] private ViewModelPool<QuestRewardModel> _rewardPoolViewModel = null!;
    [Authored(Required = true)] private Button _claimButton = null!;

    /// <summary>Lets the note fall off the board. The claim follows it, since the rewards cover the board.</summary>
    [Authored(Required = true)] private AbstractTweener _drop = null!;
    [Authored] private Colour _defaultProgressTextColor = new(1, 0, 0);
    [Authored] private Colour _completeProgressTextColor = Colour.White;

    protected override void OnStarted() => OnClick(_claimButton, model => () => DropAndClaim(model).Detach());

    protected override void OnModelChanged()
    {
        // Without a model the note keeps what it last showed.
        if (Model is not { } model) return;
        // Progress beyond the target counts as complete too, and so does 0 of 0.
        bool complete = model.Progress >= model.Target;
        _objectiveLabel.Text = model.Objective;
        _progressLabel.Text = $"{model.Progress}";
        _progressLabel.Colour = complete ? _completeProgressTextColor : _defaultProgressTextColor;
        _targetLabel.Text = $"/{model.Target}";
        // The complete case gives a full bar even for 7 of 5, and keeps a target of 0 with no
        // progress out of the division. The cast matters: 3 of 4 gives 0.75, where whole numbers
        // would give 0.
        _progressBar.FillAmount = complete ? 1 : model.Progress / (float)model.Target;
        _progressBar.Sprite = complete ? _completeBar : _openBar;
        _tabs.Active = !complete;
        _completeFrame.Active = _claimButton.Object.Active = complete;
        _rewardPoolViewModel.Model = model.Rewards;
    }

    /// <summary>
    /// Takes the challenge as a parameter, so the claim goes to the one that was clicked even if
    /// Model changes during the fall.
    /// </summary>
    private async Task DropAndClaim(DailyChallengeModel challenge)
    {
        // A further click during the fall is ignored, so one fall leads to one claim.
        if (_drop.Playing) return;
        await _drop.PlayTask();
        // The note may have been destroyed while the fall was awaited; then it is neither rewound
        // nor claimed.
        if (IsDestroyed) return;
        // Puts the note back before the claim runs, so that whatever the callback changes on the
        // board finds it in its resting place.
        _drop.Rewind();
        challenge.OnClaimClicked?.Invoke();
    }
}

public sealed class DailyChallengePoolViewModel : ViewModelPool<DailyChallengeModel>;
