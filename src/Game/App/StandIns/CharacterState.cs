namespace Talvik.Characters;

// STAND-IN: a hero's progress as the roster keeps it
public record struct CharacterState
{
    public bool Unlocked;
    public int Level;
    public int Rank;
}

public enum CharacterStateChangeType { Unlock, LevelUp, RankUp }
