using Engine.Injection;
using R3;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>
/// Fires when a foe has to drop its great blow; if a card could stop that at any time, only when it was done late. Of several heroes in a squad who have
/// the same passive, it is only the first who stands.
/// </summary>
public sealed class AbilityPassiveStoppedBlowTriggerModule : AbilityPassiveTriggerModule
{
    [Inject] private readonly CombatService _combatService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables() => [GreatBlows.ObserveStopped(_combatService).Where(blow => IsEarned(blow) && IsFirst()).AsUnitObservable()];

    private static bool IsEarned(Ability blow) => GreatBlows.AnswerTo(blow) != BlowAnswer.Stop || GreatBlows.WasStoppedLate(blow);

    private bool IsFirst() => AbilitySource.Character is not { OwningParty: { } party } owner || owner == Array.Find(party.Members,
        hero => !hero.Stats.IsDead && hero.AbilitySet.Has(passive => passive.Guid == BaseAbility.Guid));
}
