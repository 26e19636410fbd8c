using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Rewards;

namespace Talvik.Screens.Rewards;

/// <summary>
/// The tokens that one hero has got. Its panel dismisses it, unless the player is faster: one click turns the cards of all heroes, since
/// the summary at the end shows them again.
/// </summary>
public sealed class CharacterTokenAwardScreenViewModel : RewardScreenViewModel<CharacterTokenAwardScreenModel>
{
    [Authored(Required = true)] private Image _background = null!;
    [Authored] private Colour _clearedColour = Colour.White;

    /// <summary>The background's colour after a lost run.</summary>
    [Authored] private Colour _failedColour = Colour.White;
    [Authored(Required = true)] private CharacterRewardPanelViewModel _characterRewardPanel = null!;

    [Inject] private readonly RewardService _rewardService = null!;

    private bool _turnsAll;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_rewardService.ObserveRewardSequenceInProgress().Where(static runs => !runs).Subscribe(_ => _turnsAll = false));
    }

    protected override void OnDismissed(CharacterTokenAwardScreenModel model)
    {
        _turnsAll = true;
        base.OnDismissed(model);
    }

    protected override Observable<CharacterTokenAwardScreenModel?> Models(RewardService rewards) =>
        rewards.ObserveCharacterTokenAwardModel();

    protected override void Show(CharacterTokenAwardScreenModel model)
    {
        if (_turnsAll)
        {
            model.DismissClicked?.Invoke();
            return;
        }
        _background.Colour = model.Cleared ? _clearedColour : _failedColour;
        _characterRewardPanel.Model = model.CharacterRewardModel;
    }
}
