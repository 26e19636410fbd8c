using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Allegiance;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Fires when its owner, or an ally of the owner, kills somebody.</summary>
public sealed class AbilityPassiveOnKillTriggerModule : AbilityPassiveTriggerModule
{
    /// <summary>Triggers only on kills that the owner made.</summary>
    [Authored] private bool _requireKillingShot;

    [Inject] private readonly CombatService _combatService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables() =>
        [_combatService.OnHealthChanged.Where(change => change.Target.IsDead && FilterCharacter(change.Source.Entity)).AsUnitObservable()];

    public bool FilterCharacter(BaseStats? killer)
    {
        if (killer == null) return false;
        return _requireKillingShot ? killer == Caster : Caster.GetAllegiance()?.GetAttitudeTowards(killer.Object) == Attitudes.Friendly;
    }
}
