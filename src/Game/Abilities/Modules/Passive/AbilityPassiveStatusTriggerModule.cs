using Engine.Content;
using R3;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>Fires at every change of its owner's status effects, while a certain effect is among them.</summary>
public sealed class AbilityPassiveStatusTriggerModule : AbilityPassiveTriggerModule
{
    [Authored(Required = true)] private StatusEffect _triggerEffect = null!;

    public override IEnumerable<Observable<Unit>> GetObservables()
    {
        if (Caster.StatusEffects is not { } effects) return [];
        return [effects.ObserveActiveEffectInstances().SelectMany(running =>
            Observable.Repeat(Unit.Default, running.Count(instance => instance.StatusEffect == _triggerEffect)))];
    }
}
