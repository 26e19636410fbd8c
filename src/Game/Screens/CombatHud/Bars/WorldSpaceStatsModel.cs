namespace Talvik.Screens.CombatHud;

/// <summary>The values of a health bar that stands in the world.</summary>
public sealed class WorldSpaceStatsModel
{
    public int Level;
    public float Health;
    public float MaxHealth;
}
