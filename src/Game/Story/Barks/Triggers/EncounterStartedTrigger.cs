using Engine.Content;
using R3;
using Talvik.Encounters;

namespace Talvik.Barks;

/// <summary>The party comes to a room, or is there already.</summary>
public sealed class EncounterStartedTrigger : BaseTrigger
{
    /// <summary>The room; any if left out.</summary>
    [Authored] private EncounterConfig? _optionalEncounterConfig;

    protected override Observable<Unit> InternalObserveTrigger() => Resolve<EncounterService>().CurrentEncounter
        .Where(room => room != null && (_optionalEncounterConfig == null || room == _optionalEncounterConfig)).AsUnitObservable();
}
