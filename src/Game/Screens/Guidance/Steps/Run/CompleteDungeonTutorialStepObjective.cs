namespace Talvik.Screens.Guidance;

/// <summary>Waits until the last room of the run is finished.</summary>
public sealed class CompleteDungeonTutorialStepObjective : AbstractDungeonTutorialStepObjective
{
    public override void Initialize()
    {
        base.Initialize();
        CompleteOn(EncounterService.ObserveEncounterComplete);
    }
}
