namespace Talvik.Tutorials;

/// <summary>Points at something in the college. Whoever gets away from the screen that it is on is led back there.</summary>
public abstract class AbstractPointingStep : AbstractTutorialStepObjective
{
    /// <summary>Whether it can lead the player back from any screen of the college.</summary>
    internal virtual bool KnowsTheWay => false;

    internal sealed override bool IsLost => !KnowsTheWay && !Ftue.IsTargetShown;
}
