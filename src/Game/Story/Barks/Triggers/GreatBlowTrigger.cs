using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Barks;

/// <summary>A foe winds up a great blow that asks for this.</summary>
public sealed class GreatBlowTrigger : BaseTrigger
{
    [Authored] private BlowAnswer _asksFor;

    /// <summary>Whose. Left out, anybody's.</summary>
    [Authored] private EnemyConfig? _optionalEnemyConfig;

    /// <summary>Each one, not only the first of a run.</summary>
    [Authored] private bool _eachTime;

    protected override Observable<Unit> InternalObserveTrigger()
    {
        var begun = Resolve<CombatService>().ObserveAddedEnemy
            .Where(foe => _optionalEnemyConfig == null || foe.Id == _optionalEnemyConfig.Id)
            .SelectMany(foe => GreatBlows.Of(foe).Where(blow => GreatBlows.AnswerTo(blow) == _asksFor).Select(static blow => blow.ObservePhase()).Merge())
            .Where(static phase => phase == AbilityPhase.Casting).AsUnitObservable();
        return _eachTime ? begun : begun.Take(1);
    }
}
