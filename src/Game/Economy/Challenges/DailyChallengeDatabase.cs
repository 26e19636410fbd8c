using Talvik.Common.Data;

namespace Talvik.Challenges;

/// <summary>The challenges that a day can draw.</summary>
public sealed class DailyChallengeDatabase : Database<DailyChallenge>;
