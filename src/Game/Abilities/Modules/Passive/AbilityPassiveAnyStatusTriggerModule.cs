/*
 * Listens to its owner's status effects itself and calls Answer directly, so GetObservables has no
 * signals to offer. Setup starts two subscriptions that share _canTrigger: the encounter state
 * arms and disarms it, and Check tests it against each published list of effects.
 */
using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Encounters;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>Fires during a fight when its owner is under a status effect of the wanted type.</summary>
public sealed class AbilityPassiveAnyStatusTriggerModule : AbilityPassiveTriggerModule
{
    [Authored] private StatusEffectTypeComparison _statusEffectTypeTrigger;

    /// <summary>Triggers at most once in each fight.</summary>
    [Authored] private bool _oncePerCombat;

    [Inject] private readonly EncounterService _encounterService = null!;

    private bool _canTrigger;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        // DistinctUntilChanged keeps a repeated true from arming a spent trigger again in the same
        // fight.
        Keep(_encounterService.ObserveInEvent.DistinctUntilChanged().Subscribe(inEvent => _canTrigger = inEvent));
        if (Caster.StatusEffects is { } effects) Keep(effects.ObserveActiveEffectInstances().Subscribe(Check));
    }

    public override IEnumerable<Observable<Unit>> GetObservables() => [];

    private void Check(List<StatusEffectInstance> running)
    {
        // Luck is asked last, so a failed roll leaves the trigger armed for the next list.
        if (!_canTrigger || !running.Exists(IsWanted) || !IsLucky()) return;
        // Cleared before Answer, so a list published during the answer cannot set it off again.
        if (_oncePerCombat) _canTrigger = false;
        Answer();
    }

    private bool IsWanted(StatusEffectInstance running) => _statusEffectTypeTrigger switch
    {
        StatusEffectTypeComparison.Any => true,
        StatusEffectTypeComparison.Positive => running.StatusEffect.StatusEffectType == StatusEffectType.Positive,
        _ => running.StatusEffect.StatusEffectType == StatusEffectType.Negative,
    };
}

public enum StatusEffectTypeComparison
{
    Any = 0,
    Positive = 1,
    Negative = 2,
}
