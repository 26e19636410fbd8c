using Engine.Content;
using Talvik.Entities;

namespace Talvik.Encounters;

/// <summary>A fight: the foes of the front row and of the back row. Slots may be empty.</summary>
public sealed class EncounterEvent : Asset
{
    [Authored(HasGaps = true)] public EnemyConfig?[] FrontRowObjects = [];
    [Authored(HasGaps = true)] public EnemyConfig?[] BackRowObjects = [];

    /// <summary>All foes of the fight, front row first.</summary>
    public IEnumerable<EnemyConfig> AllEnemies() => FrontRowObjects.Concat(BackRowObjects).OfType<EnemyConfig>();

    /// <summary>Whom the others came along with: the largest in front, or of whom most stand there.</summary>
    public EnemyConfig? Leader =>
        FrontRowObjects.OfType<EnemyConfig>().GroupBy(static foe => foe).MaxBy(static foes => (foes.Key.WalkerRadius, foes.Count()))?.Key;

    /// <summary>Whether players meet the same boss in both, whoever helps.</summary>
    public bool IsLedAs(EncounterEvent other) => AllEnemies().FirstOrDefault(static foe => foe.LeadsFight) is { } boss
        && other.AllEnemies().Any(foe => foe.LeadsFight && foe.IsLike(boss));
}
