using Engine.Injection;
using R3;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>Fires when a foe has to drop its great blow. Of several heroes in a squad who have the same passive, it is only the first who stands.</summary>
public sealed class AbilityPassiveStoppedBlowTriggerModule : AbilityPassiveTriggerModule
{
    [Inject] private readonly CombatService _combatService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables() => [GreatBlows.ObserveStopped(_combatService).Where(_ => IsFirst()).AsUnitObservable()];

    private bool IsFirst() => AbilitySource.Character is not { OwningParty: { } party } owner || owner == Array.Find(party.Members,
        hero => !hero.Stats.IsDead && hero.AbilitySet.Has(passive => passive.Guid == BaseAbility.Guid));
}
