using Engine.Content;
using R3;

namespace Talvik.Abilities;

/// <summary>Fires when its owner casts another ability.</summary>
public sealed class AbilityOnCastAbilityTriggerModule : AbilityPassiveTriggerModule
{
    [Authored] private AbilityCastTriggerType _triggertype;

    public override IEnumerable<Observable<Unit>> GetObservables() =>
        [AbilitySource.AbilityCastSuccess.Where(Follows).AsUnitObservable()];

    /// <summary>Whether a cast of this ability sets it off.</summary>
    public bool Follows(Ability ability) => KindOf(ability.Type) == _triggertype;

    private static AbilityCastTriggerType? KindOf(AbilityType type) => type switch
    {
        AbilityType.BasicAttack or AbilityType.PassiveAbility => AbilityCastTriggerType.Basic,
        AbilityType.PhysicalAbility or AbilityType.MagicalAbility or AbilityType.SuperchargeAbility => AbilityCastTriggerType.Ultimate,
        _ => null,
    };
}

public enum AbilityCastTriggerType
{
    Basic = 0,

    /// <summary>No cast is of this kind: passive abilities start by themselves.</summary>
    Passive = 1,
    Ultimate = 2,
}
