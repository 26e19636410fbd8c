namespace Talvik.Run;

/// <summary>The player's progress in one realm.</summary>
public record struct DungeonState
{
    /// <summary>Runs started since the realm reached its level.</summary>
    public int AttemptsThisEvolution;

    /// <summary>Runs cleared, on all levels.</summary>
    public int TimesCompleted;

    /// <summary>The level that the player has raised the realm to, from 0. After the last quest it equals the number of levels.</summary>
    public int EvolutionLevel;

    /// <summary>The highest level that the player has been shown.</summary>
    public int LastSeenEvolutionLevel;

    /// <summary>What finished runs have brought towards the quest of this level.</summary>
    public float QuestProgress;

    /// <summary>The quest of this level has been neither looked at nor played.</summary>
    public bool NewQuest;

    /// <summary>The state of a realm that was never played.</summary>
    public static DungeonState Default => new() { NewQuest = true };
}
