namespace Talvik.TowerTrials;

/// <summary>When the tower opens.</summary>
public struct TowerTrialConfig
{
    public int PlayerLevelRequiredToUnlock;
}
