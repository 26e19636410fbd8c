using Engine.Content;

namespace Talvik.DailyChallenges;

// STAND-IN: a challenge as the daily challenges define it
public sealed class DailyChallenge : Asset;
