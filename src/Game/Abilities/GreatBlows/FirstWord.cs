using Talvik.Entities;

namespace Talvik.Abilities;

/// <summary>With which great blow a fight begins.</summary>
/// <param name="Foe">Whose it is.</param>
/// <param name="Answer">What it asks for: a foe may have several.</param>
public sealed record FirstWord(EnemyConfig Foe, BlowAnswer Answer);
