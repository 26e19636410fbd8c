using Engine.Injection;
using R3;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>
/// Fires when players have done what a great blow of its owner asked for, and its owner is still there. Whoever is dizzy then answers afterwards.
/// </summary>
public sealed class AbilityPassiveLeftInPeaceTriggerModule : AbilityPassiveTriggerModule
{
    [Inject] private readonly CombatService _combatService = null!;

    /// <summary>Each ability that is about to answer like that.</summary>
    public static Observable<Ability> ObserveThanks(CombatService combat) => GreatBlows.ObserveStopped(combat)
        .SelectMany(static blow => ((AbilitySet)blow.AbilitySource).Abilities
            .Where(static ability => ability is PassiveAbility { PassiveTriggerModule: AbilityPassiveLeftInPeaceTriggerModule }).ToObservable());

    public override IEnumerable<Observable<Unit>> GetObservables() => [GreatBlows.ObserveOvercome(Caster, _combatService)];
}
