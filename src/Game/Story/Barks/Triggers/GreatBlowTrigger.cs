using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Barks;

/// <summary>A foe winds up a great blow that asks for this, for the first time in a run.</summary>
public sealed class GreatBlowTrigger : BaseTrigger
{
    [Authored] private BlowAnswer _asksFor;

    protected override Observable<Unit> InternalObserveTrigger() => Resolve<CombatService>().ObserveAddedEnemy
        .SelectMany(foe => GreatBlows.Of(foe).Where(blow => GreatBlows.AnswerTo(blow) == _asksFor).Select(static blow => blow.ObservePhase()).Merge())
        .Where(static phase => phase == AbilityPhase.Casting).Take(1).AsUnitObservable();
}
