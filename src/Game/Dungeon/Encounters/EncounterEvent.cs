using Engine.Content;
using Talvik.Entities;

namespace Talvik.Encounters;

/// <summary>A fight: the foes of the front row and of the back row. Slots may be empty.</summary>
public sealed class EncounterEvent : Asset
{
    [Authored(HasGaps = true)] public EnemyConfig?[] FrontRowObjects = [];
    [Authored(HasGaps = true)] public EnemyConfig?[] BackRowObjects = [];

    /// <summary>
    /// The share of the usual mana that plain hits bring in this fight. Where it is little, whoever presses all that is ready has none left for what
    /// foes have announced.
    /// </summary>
    [Authored(Min = 0, Max = 1)] public float Breath = 1;

    /// <summary>All foes of the fight, front row first.</summary>
    public IEnumerable<EnemyConfig> AllEnemies() => FrontRowObjects.Concat(BackRowObjects).OfType<EnemyConfig>();

    /// <summary>Whom the others came along with: the largest in front, or of whom most stand there.</summary>
    public EnemyConfig? Leader =>
        FrontRowObjects.OfType<EnemyConfig>().GroupBy(static foe => foe).MaxBy(static foes => (foes.Key.WalkerRadius, foes.Count()))?.Key;
}
