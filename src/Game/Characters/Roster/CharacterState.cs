namespace Talvik.Roster;

/// <summary>How far the player has come with a hero.</summary>
public record struct CharacterState
{
    public bool Unlocked;
    public int Level;
    public int Rank;
    public int Tokens;

    /// <summary>Health carried over from the last room; none means full health.</summary>
    public float? Health;

    public static readonly CharacterState Default = default;
    public static readonly CharacterState DefaultUnlocked = new() { Unlocked = true };
}

/// <summary>The kinds of upgrade that a hero can get.</summary>
public enum CharacterStateChangeType
{
    Unlock = 0,
    LevelUp = 1,
    RankUp = 2,
}
