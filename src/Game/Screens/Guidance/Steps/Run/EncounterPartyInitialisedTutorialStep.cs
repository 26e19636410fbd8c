namespace Talvik.Screens.Guidance;

/// <summary>Waits until the party stands at the entrance of the next room.</summary>
public sealed class EncounterPartyInitialisedTutorialStep : AbstractDungeonTutorialStepObjective
{
    public override void Initialize()
    {
        base.Initialize();
        CompleteOn(EncounterService.ObserveEncounterPartyInitialised);
    }
}
