using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Encounters;

namespace Talvik.Abilities;

/// <summary>Fires some seconds after its owner has appeared, and from then on whenever a fight begins or ends.</summary>
public sealed class AbilityPassiveCombatTimerTriggerModule : AbilityPassiveTriggerModule
{
    /// <summary>The timer's length in seconds.</summary>
    [Authored] private float _timer;

    [Inject] private readonly EncounterService _encounterService = null!;

    public override IEnumerable<Observable<Unit>> GetObservables() =>
        [Observable.Timer(Ability.AbilityDelay(_timer)).CombineLatest(_encounterService.ObserveInEvent, static (_, _) => Unit.Default)];
}
