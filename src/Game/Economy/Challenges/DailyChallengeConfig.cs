using Engine.Content;

namespace Talvik.Challenges;

/// <summary>When a new day of challenges begins, and which ones it brings.</summary>
public sealed class DailyChallengeConfig : Asset
{
    /// <summary>Hour of the daily reset, in UTC.</summary>
    [Authored(Min = 0, Max = 23)] public int ResetHour;
    [Authored(Min = 0, Max = 59)] public int ResetMinute;

    /// <summary>How many challenges a day draws from the pool.</summary>
    public int ChallengesPerDay = 5;

    /// <summary>The fixed sets of the player's first days, in order.</summary>
    public List<ChallengeList> AuthoredChallenges = [];

    /// <summary>The challenges from which later days draw.</summary>
    public List<DailyChallenge> RandomChallengePool = [];

    public TimeSpan ResetTimeOfDay => new(ResetHour, ResetMinute, 0);
}

/// <summary>The challenges of one day.</summary>
public struct ChallengeList
{
    [Authored(Required = true)] public List<DailyChallenge> Challenges;
}
