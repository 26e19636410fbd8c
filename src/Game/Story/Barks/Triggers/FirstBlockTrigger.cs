using R3;
using Talvik.Fight;

namespace Talvik.Barks;

/// <summary>A plain hit bounces off a hero, for the first time in a run.</summary>
public sealed class FirstBlockTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() => Resolve<CombatService>().OnHealthChanged
        .Where(static change => change.Blocked && change.Target.IsPlayer()).Take(1).AsUnitObservable();
}
