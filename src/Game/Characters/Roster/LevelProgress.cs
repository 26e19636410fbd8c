namespace Talvik.Roster;

/// <summary>How much of one item a hero's next level costs, and how much of that the player had and has.</summary>
public sealed record LevelProgress(CharacterConfig Hero, int Before, int Now, int Price);
