namespace Talvik.Roster;

/// <summary>The celebration of a new rank.</summary>
public sealed class RankUpAnimationModel(CharacterConfig character, CharacterState newState, CharacterState previousState)
{
    public RankStats NewRank = new(character, newState, canRankUp: false);
    public RankStats PreviousRank = new(character, previousState, canRankUp: false);
    public Action? OnDismissClicked;
}
