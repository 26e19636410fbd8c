namespace Talvik.Screens.Guidance;

/// <summary>Only arranges the run, and is over.</summary>
public sealed class GenericDungeonTutorialStepObjective : AbstractDungeonTutorialStepObjective
{
    public override void Initialize()
    {
        base.Initialize();
        Complete();
    }
}
