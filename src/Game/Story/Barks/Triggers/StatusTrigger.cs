/*
 * Picks from the combat service's health changes those that add the chosen status, whoever the
 * target is.
 */
using Engine.Content;
using R3;
using Talvik.Fight;
using Talvik.StatusEffects;

namespace Talvik.Barks;

/// <summary>Somebody gets this status.</summary>
public sealed class StatusTrigger : BaseTrigger
{
    [Authored(Required = true)] private StatusEffect _status = null!;

    /// <summary>
    /// A change that adds no status yields null here, and does not match.
    /// </summary>
    protected override Observable<Unit> InternalObserveTrigger() =>
        Resolve<CombatService>().OnHealthChanged.Where(change => change.StatusEffectAdded?.StatusEffect == _status).AsUnitObservable();
}
