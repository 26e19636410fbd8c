/*
 * Shows a prize of the weekly challenge with its icon, the count it needs and a look that follows
 * its state. Claiming is open in the state Complete alone, and the click goes straight to the
 * model's callback. DailyChallengeScreenViewModel places these views along the bar through the
 * pool class at the end.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Challenges;
using Talvik.Common.Tween;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>One prize on the week's bar.</summary>
public sealed class WeeklyChallengeStageViewModel : AbstractViewModel<WeeklyChallengeStageModel>
{
    [Authored(Required = true)] private Image _background = null!;
    [Authored(Required = true)] private Image _nodeBackground = null!;

    /// <summary>Shows the prize's picture.</summary>
    [Authored(Required = true)] private Image _backpackIcon = null!;
    [Authored(Required = true)] private SceneObject _claimedLayout = null!;
    [Authored(Required = true)] private Label _targetLabel = null!;
    [Authored(Required = true)] private Button _claimButton = null!;

    /// <summary>Its switch "ReadyToClaim" is on while the prize can be claimed.</summary>
    [Authored(Required = true)] private TweenAnimator _claimButtonAnimation = null!;
    [Authored] private Colour _defaultBackgroundColour = new(0.5f, 0.5f, 0.5f);
    [Authored] private Colour _completeBackgroundColour = new(0, 1, 0);
    [Authored] private Colour _activeBackgroundColour = new(1, 0, 1);

    protected override void OnStarted() => OnClick(_claimButton, static model => model.OnClaimClicked);

    protected override void OnModelChanged()
    {
        // Without a model the view keeps its last look.
        if (Model is not { } model) return;
        // Claimed has no colour of its own: it falls to the default together with the remaining
        // states, and the claimed layout sets it apart.
        _background.Colour = _nodeBackground.Colour = model.State switch
        {
            WeeklyChallengeStageState.Complete => _completeBackgroundColour,
            WeeklyChallengeStageState.Active => _activeBackgroundColour,
            _ => _defaultBackgroundColour,
        };
        _backpackIcon.Sprite = model.Icon;
        _claimedLayout.Active = model.State == WeeklyChallengeStageState.Claimed;
        _targetLabel.Text = $"{model.Target}";
        // Complete means reached but not yet claimed; a Claimed prize can't be clicked again.
        _claimButton.Interactable = model.State == WeeklyChallengeStageState.Complete;
        // Reads the value set just above, so the animation and the button agree; keep this order.
        _claimButtonAnimation.States.SetBool("ReadyToClaim", _claimButton.Interactable);
    }
}

public sealed class WeeklyChallengeStagePoolViewModel : ViewModelPool<WeeklyChallengeStageModel>;
