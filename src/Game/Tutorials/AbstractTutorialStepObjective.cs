using Engine.Content;

namespace Talvik.Tutorials;

/// <summary>Something that the player is shown or has to do in a lesson.</summary>
public abstract class AbstractTutorialStepObjective
{
    /// <summary>Seconds of game time before it begins.</summary>
    [Authored(Min = 0)] private float _delay;

    public float Delay => _delay;
}
