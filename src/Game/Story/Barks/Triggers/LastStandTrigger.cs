using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Barks;

/// <summary>A great boss that seemed beaten gets up once more.</summary>
public sealed class LastStandTrigger : BaseTrigger
{
    /// <summary>Which one, in all the ways in which it is met.</summary>
    [Authored] private EnemyConfig[] _bosses = [];

    protected override Observable<Unit> InternalObserveTrigger() => Resolve<CombatService>().ObserveAddedEnemy
        .Where(foe => Array.Exists(_bosses, boss => boss.Id == foe.Id))
        .SelectMany(static foe =>
            GreatBlows.TurnsOf(foe).Where(static part => part.IsLast).Select(static part => part.BaseAbility.ObservePhase()).Merge())
        .Where(static phase => phase == AbilityPhase.Casting).AsUnitObservable().Take(1);
}
