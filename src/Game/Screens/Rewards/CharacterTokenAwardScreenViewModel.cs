using Engine.Content;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Rewards;

namespace Talvik.Screens.Rewards;

/// <summary>The tokens that one hero has got. Its panel dismisses it, unless the player is faster.</summary>
public sealed class CharacterTokenAwardScreenViewModel : RewardScreenViewModel<CharacterTokenAwardScreenModel>
{
    [Authored(Required = true)] private Image _background = null!;
    [Authored] private Colour _clearedColour = Colour.White;

    /// <summary>The background's colour after a lost run.</summary>
    [Authored] private Colour _failedColour = Colour.White;
    [Authored(Required = true)] private CharacterRewardPanelViewModel _characterRewardPanel = null!;

    protected override Observable<CharacterTokenAwardScreenModel?> Models(RewardService rewards) =>
        rewards.ObserveCharacterTokenAwardModel();

    protected override void Show(CharacterTokenAwardScreenModel model)
    {
        _background.Colour = model.Cleared ? _clearedColour : _failedColour;
        _characterRewardPanel.Model = model.CharacterRewardModel;
    }
}
