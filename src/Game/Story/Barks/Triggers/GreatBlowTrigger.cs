using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Barks;

/// <summary>
/// A foe is about to wind up a great blow that asks for this. It says so before that: while a clock runs players look for a card, and read nothing.
/// </summary>
public sealed class GreatBlowTrigger : BaseTrigger
{
    [Authored] private BlowAnswer _asksFor;

    /// <summary>Whose. Left out, anybody's.</summary>
    [Authored] private EnemyConfig? _optionalEnemyConfig;

    /// <summary>Each one, not only the first of a run.</summary>
    [Authored] private bool _eachTime;

    protected override Observable<Unit> InternalObserveTrigger()
    {
        var combat = Resolve<CombatService>();
        var coming = combat.ObserveAddedEnemy.Where(foe => _optionalEnemyConfig == null || foe.Id == _optionalEnemyConfig.Id)
            .SelectMany(foe => GreatBlows.Of(foe).Where(blow => GreatBlows.KindOf(blow) == _asksFor)
                .Select(blow => GreatBlows.ObserveComing(blow, combat)).Merge());
        return _eachTime ? coming : coming.Take(1);
    }
}
