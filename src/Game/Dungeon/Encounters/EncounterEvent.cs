using Engine.Content;
using Talvik.Entities;

namespace Talvik.Encounters;

/// <summary>A fight: who stands in front and who behind. Places may be empty.</summary>
public sealed class EncounterEvent : Asset
{
    [Authored(HasGaps = true)] public EnemyConfig?[] FrontRowObjects = [];
    [Authored(HasGaps = true)] public EnemyConfig?[] BackRowObjects = [];

    /// <summary>All foes of the fight, front row first.</summary>
    public IEnumerable<EnemyConfig> AllEnemies() => FrontRowObjects.Concat(BackRowObjects).OfType<EnemyConfig>();
}
