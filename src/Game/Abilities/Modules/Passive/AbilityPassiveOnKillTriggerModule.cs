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
        [_combatService.OnHealthChanged.Where(IsKill).AsUnitObservable()];

    public bool FilterCharacter(BaseStats? killer)
    {
        if (killer == null) return false;
        return _requireKillingShot ? killer == Caster : Caster.GetAllegiance()?.GetAttitudeTowards(killer.Object) == Attitudes.Friendly;
    }

    /// <summary>A friend who burns to death is the source of that damage too, and has killed nobody.</summary>
    private bool IsKill(HealthChangedEvent change) =>
        change.Target.IsDead && change.Source.Entity != change.Target && FilterCharacter(change.Source.Entity);
}
