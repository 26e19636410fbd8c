/*
 * Fires for an added enemy whose Id equals the configured one's.
 */
using Engine.Content;
using R3;
using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Barks;

/// <summary>A foe steps in.</summary>
public sealed class EnemyPresentTrigger : BaseTrigger
{
    [Authored(Required = true)] private EnemyConfig _enemy = null!;

    /// <summary>
    /// Without a cooldown, two foes with this Id fire twice.
    /// </summary>
    protected override Observable<Unit> InternalObserveTrigger() =>
        Resolve<CombatService>().ObserveAddedEnemy.Where(enemy => enemy.Id == _enemy.Id).AsUnitObservable();
}
