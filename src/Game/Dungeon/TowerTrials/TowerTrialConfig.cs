namespace Talvik.TowerTrials;

/// <summary>When the tower opens.</summary>
public struct TowerTrialConfig
{
    /// <summary>Without it the tower shows the popup for content that is still to come.</summary>
    public bool Enabled;
    public int PlayerLevelRequiredToUnlock;
}
