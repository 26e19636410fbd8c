using Talvik.Abilities;
using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>The cast for which all other fighters are slowed. Empty while there is no showtime.</summary>
/// <param name="Stats">Whoever casts.</param>
public readonly record struct ShowTimeInstance(BaseStats? Stats, Ability? Ability);
