using Engine.Content;

namespace Talvik.Tutorials;

/// <summary>Shows the chart about combos until it is closed.</summary>
public sealed class ShowComboFtuePopupStep : AbstractTutorialStepObjective
{
    /// <summary>The game stands still meanwhile.</summary>
    [Authored] private bool _pauseGame;

    public override void Initialize()
    {
        base.Initialize();
        if (_pauseGame) Freeze();
        Ftue.ShowComboFtuePopup(Complete);
    }
}
