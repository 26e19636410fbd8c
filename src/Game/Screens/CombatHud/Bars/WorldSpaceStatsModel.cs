namespace Talvik.Screens.CombatHud;

/// <summary>How somebody is whose bar stands in the world itself.</summary>
public sealed class WorldSpaceStatsModel
{
    public int Level;
    public float Health;
    public float MaxHealth;
}
