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

    /// <summary>Whom the others came along with: it takes more room than they do.</summary>
    public EnemyConfig? Greatest => AllEnemies().MaxBy(static foe => foe.WalkerRadius ?? 0);
}
