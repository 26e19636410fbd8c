/*
 * Hands the encounter service's event starts to the base class, which applies the cooldown.
 */
using R3;
using Talvik.Encounters;

namespace Talvik.Barks;

/// <summary>A room's event begins.</summary>
public sealed class EncounterEventTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() => Resolve<EncounterService>().ObserveEventStart;
}
