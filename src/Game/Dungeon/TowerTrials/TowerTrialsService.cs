namespace Talvik.TowerTrials;

// STAND-IN: the tower's trials, of which the courtyard needs the way in
public sealed class TowerTrialsService
{
    public void ShowTowerTrialsScreen(bool visible)
    {
    }
}
