using R3;
using Talvik.Fight;

namespace Talvik.Barks;

/// <summary>What stuck to a foe has burst, for the first time in a run.</summary>
public sealed class FirstComboTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() => Resolve<CombatService>().OnCombo.Take(1).AsUnitObservable();
}
