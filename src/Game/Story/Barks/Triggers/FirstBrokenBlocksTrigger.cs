using R3;
using Talvik.Fight;

namespace Talvik.Barks;

/// <summary>A great foe knocks the blocks off a hero, for the first time in a run.</summary>
public sealed class FirstBrokenBlocksTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() =>
        Resolve<CombatService>().OnBlocksBroken.Where(static hero => hero.IsPlayer()).Take(1).AsUnitObservable();
}
