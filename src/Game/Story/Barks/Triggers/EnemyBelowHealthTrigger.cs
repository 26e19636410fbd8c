using Engine.Content;
using R3;
using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Barks;

/// <summary>A foe's health crosses a line, in either direction. It also fires when the foe appears.</summary>
public sealed class EnemyBelowHealthTrigger : BaseTrigger
{
    [Authored(Required = true)] private EnemyConfig _enemy = null!;

    /// <summary>The line, as a share of full health.</summary>
    [Authored(Min = 0, Max = 1)] private float _healthPercentage = 0.2f;

    protected override Observable<Unit> InternalObserveTrigger() => Resolve<CombatService>().ObserveAllEnemies
        .Select(enemies => Array.Find(enemies, enemy => enemy.Id == _enemy.Id)).DistinctUntilChanged()
        .Select(enemy => enemy?.ObserveHealth.Select(_ => enemy.HealthShare <= _healthPercentage).DistinctUntilChanged()
            ?? Observable.Empty<bool>())
        .Switch().AsUnitObservable();
}
