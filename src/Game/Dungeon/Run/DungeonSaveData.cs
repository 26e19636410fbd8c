using System.Text.Json.Serialization;

namespace Talvik.Run;

public sealed class DungeonSaveData
{
    public List<DungeonStateSaveData>? DungeonStates;
}

public sealed class DungeonStateSaveData
{
    /// <summary>The realm's id.</summary>
    public string? Id;
    [JsonPropertyName("attempts")] public int AttemptsThisEvolution;
    public int TimesCompleted;
    public int EvolutionLevel;

    /// <summary>The level that the player was last shown, if any.</summary>
    public int? LastSeenEvolutionLevel;
    public float QuestProgress;

    /// <summary>The realm has a quest that the player has not seen.</summary>
    public bool NewQuest;
}
