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

    /// <summary>Whether players are told of this one.</summary>
    public bool IsAbout(Ability blow) => GreatBlows.KindOf(blow) == _asksFor
        && (_optionalEnemyConfig == null || blow.AbilitySource.Stats?.Id == _optionalEnemyConfig.Id);

    protected override Observable<Unit> InternalObserveTrigger()
    {
        var combat = Resolve<CombatService>();
        var coming = combat.ObserveAddedEnemy
            .SelectMany(foe => GreatBlows.Of(foe).Where(IsAbout).Select(blow => GreatBlows.ObserveComing(blow, combat)).Merge());
        return _eachTime ? coming : coming.Take(1);
    }
}
