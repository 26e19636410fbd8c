namespace Talvik.Challenges;

/// <summary>The challenges of one day.</summary>
public sealed class DailyChallengeSetSaveData
{
    public List<DailyChallengeSaveData>? Challenges;
    public DateTime StartTime;

    /// <summary>When the player last opened the challenge screen.</summary>
    public DateTime LastSeen;
    public int CurrentDay;
}

public sealed class DailyChallengeSaveData
{
    public string? Id;

    /// <summary>The counter's value when the challenge was assigned.</summary>
    public int StartValue;
    public bool Claimed;
}

public sealed class WeeklyChallengeSaveData
{
    /// <summary>The number of claimed challenges when the week began.</summary>
    public int StartValue;
    public DateTime StartTime;

    /// <summary>Whether each stage's prize was taken.</summary>
    public List<bool>? Claimed;
}
