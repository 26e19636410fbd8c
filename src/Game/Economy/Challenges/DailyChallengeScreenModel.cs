using Engine.Ui;
using Talvik.Quests;

namespace Talvik.Challenges;

/// <summary>The notice board: today's open challenges, and the week's prizes.</summary>
public sealed class DailyChallengeScreenModel
{
    /// <summary>Daily challenges claimed this week.</summary>
    public int WeeklyChallengeProgress;
    public int WeeklyChallengeTarget;
    public DateTime WeeklyChallengeExpiry;
    public List<WeeklyChallengeStageModel> WeeklyChallengeStages = [];
    public DateTime DailyChallengeExpiry;

    /// <summary>Today's challenges that are not claimed yet.</summary>
    public List<DailyChallengeModel> DailyChallenges = [];
    public Action? OnBackClicked;
}

public sealed class DailyChallengeModel
{
    public string Objective = "";
    public int Progress;
    public int Target;
    public List<QuestRewardModel> Rewards = [];
    public Action? OnClaimClicked;
}

public sealed class WeeklyChallengeStageModel
{
    public Sprite? Icon;
    public int Target;
    public WeeklyChallengeStageState State;
    public Action? OnClaimClicked;
}

public enum WeeklyChallengeStageState
{
    Inactive = 0,

    /// <summary>The next one to be reached.</summary>
    Active = 1,

    /// <summary>Reached, and waiting to be claimed.</summary>
    Complete = 2,
    Claimed = 3,
}

/// <param name="Counter">How many of today's challenges are not completed.</param>
public sealed record DailyChallengeCounterModel(int Counter);
