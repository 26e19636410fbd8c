namespace Talvik.Roster;

/// <summary>A rank-up that is being celebrated.</summary>
public sealed record RankUpChange(CharacterConfig Character, CharacterState NewState, CharacterState PreviousState);
