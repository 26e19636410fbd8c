using Talvik.Abilities;
using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>The moment that belongs to one ability: everybody else slows down. Empty when there is none.</summary>
/// <param name="Stats">Whoever casts.</param>
public readonly record struct ShowTimeInstance(BaseStats? Stats, Ability? Ability);
