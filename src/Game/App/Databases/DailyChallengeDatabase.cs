using Talvik.Common.Data;
using Talvik.DailyChallenges;

namespace Talvik.Databases;

/// <summary>The challenges that a day can draw.</summary>
public sealed class DailyChallengeDatabase : Database<DailyChallenge>;
