using Engine.Content;

namespace Talvik.Screens.Guidance;

/// <summary>Has the player press a button of the run's HUD.</summary>
public sealed class InteractWithDungeonUITutorialStepObjective : AbstractDungeonButtonStep
{
    /// <summary>The finger dims the rest of the screen.</summary>
    [Authored] private bool _darkenBackground;

    private protected override bool DarkensBackground => _darkenBackground;
}
