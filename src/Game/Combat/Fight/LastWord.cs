using Talvik.Abilities;
using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>What has felled a boss.</summary>
/// <param name="Hero">Whose triumph that is, if it is anybody's.</param>
/// <param name="Card">What they have played.</param>
public sealed record LastWord(HealthChangedEvent Blow, BaseStats? Hero, Ability? Card);
