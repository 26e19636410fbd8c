namespace Talvik.Hub;

/// <summary>The buildings of the courtyard.</summary>
public enum HubBuilding
{
    Gacha = 0,
    PotionCrafting = 1,
    TowerTrials = 2,
    Dummy = 3,
}
