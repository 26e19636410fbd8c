namespace Talvik.Screens.Guidance;

/// <summary>Waits until the next room is finished.</summary>
public sealed class CompleteRoomTutorialStepObjective : AbstractDungeonTutorialStepObjective
{
    public override void Initialize()
    {
        base.Initialize();
        CompleteOn(EncounterService.ObserveEncounterRoomComplete);
    }
}
