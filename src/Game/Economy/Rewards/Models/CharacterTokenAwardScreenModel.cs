using Talvik.Roster;

namespace Talvik.Rewards;

/// <summary>The tokens that one hero has got.</summary>
public sealed class CharacterTokenAwardScreenModel : RewardScreenModel
{
    /// <summary>False after a lost run.</summary>
    public bool Cleared;
    public CharacterRewardPanelModel CharacterRewardModel;

    public CharacterTokenAwardScreenModel(CharacterConfig character, CharacterState previousState, CharacterState newState, bool cleared)
    {
        Cleared = cleared;
        CharacterRewardModel = new(character, previousState, newState) { Dismiss = () => DismissClicked?.Invoke() };
    }
}
