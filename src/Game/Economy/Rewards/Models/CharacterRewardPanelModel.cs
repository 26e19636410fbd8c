using Talvik.Roster;

namespace Talvik.Rewards;

/// <summary>A hero's card as it was before an award, with the token bar.</summary>
public sealed class CharacterRewardPanelModel(CharacterConfig character, CharacterState previousState, CharacterState newState)
    : TokenProgress(character, previousState, newState)
{
    public CharacterPanelModel Character = new(character, previousState, canUpgrade: false);
    public bool Locked = !previousState.Unlocked;

    /// <summary>What is known of a hero who is not found yet.</summary>
    public string? Hint = previousState.Unlocked ? null : character.Description;

    /// <summary>Called when the panel's animation has ended.</summary>
    public Action? Dismiss;
}
