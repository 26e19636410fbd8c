using Engine.Content;

namespace Talvik.Challenges;

// STAND-IN: a challenge as the daily challenges define it
public sealed class DailyChallenge : Asset;
