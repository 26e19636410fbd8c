using Engine.Content;
using R3;

namespace Talvik.Abilities;

/// <summary>Fires when its owner dies. The ability must be castable on death.</summary>
public sealed class AbilityPassiveOnDeathTrigger : AbilityPassiveTriggerModule
{
    /// <summary>Not if its owner went by itself, as things do when their moment is over.</summary>
    [Authored] private bool _onlyIfFelled;

    public override ModuleLimitation Limitation => ModuleLimitation.None;

    public override IEnumerable<Observable<Unit>> GetObservables() => [_onlyIfFelled
        ? Caster.OnHealthChanged.Where(static change => change.IsFelled).Take(1).AsUnitObservable()
        : Caster.ObserveIsDead().Where(static dead => dead).AsUnitObservable()];
}
