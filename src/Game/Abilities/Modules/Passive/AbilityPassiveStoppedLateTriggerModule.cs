using Engine.Injection;
using R3;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Fires when somebody has dared to stop a great blow of its owner, a foe, late. Whoever is dizzy then thinks of it afterwards.</summary>
public sealed class AbilityPassiveStoppedLateTriggerModule : AbilityPassiveTriggerModule
{
    [Inject] private readonly CombatService _combatService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables() =>
    [
        GreatBlows.ObserveStopped(_combatService).Where(blow => blow.AbilitySource == AbilitySource && GreatBlows.WasStoppedLate(blow))
            .SelectMany(_ => Caster.ObservableStatValue(Stat.Stun).Where(static stun => stun <= 0).Take(1)).AsUnitObservable(),
    ];
}
