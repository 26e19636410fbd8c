using Talvik.Entities;

namespace Talvik.Controllers;

/// <summary>Stays where it is and turns to its target.</summary>
public sealed class EnemyStationaryController : EnemyController
{
    public override CombatBehaviourType CombatType => CombatBehaviourType.Stationary;
}
