using Engine.Injection;
using R3;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>Fires when somebody has dared to stop a great blow of its owner, a foe, late. Whoever is dizzy then thinks of it afterwards.</summary>
public sealed class AbilityPassiveStoppedLateTriggerModule : AbilityPassiveTriggerModule
{
    [Inject] private readonly CombatService _combatService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables() =>
        [GreatBlows.ObserveOvercome(Caster, _combatService, GreatBlows.WasStoppedLate)];
}
