namespace Talvik.Characters;

// STAND-IN: the sorting of the roster's own choices
public enum CharacterSortOption { PowerLevel, Rarity, Level, Name }
