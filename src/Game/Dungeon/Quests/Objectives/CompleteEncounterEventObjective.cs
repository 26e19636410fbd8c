using Engine.Content;
using Talvik.Encounters;

namespace Talvik.Quests;

/// <summary>Counts how often one particular fight is won.</summary>
public sealed class CompleteEncounterEventObjective : RoomObjective
{
    /// <summary>The fight to win.</summary>
    [Authored(Required = true)] private EncounterEvent _encounterEvent = null!;

    public override bool CanProgress(EncounterConfig config) => config.Event == _encounterEvent;
    public override string GenerateObjectiveText(float maxValue) => "Complete Encounter";
}
