namespace Talvik.CombatHud.Bars;

/// <summary>How somebody is whose bar stands in the world itself.</summary>
public sealed class WorldSpaceStatsModel
{
    public int Level;
    public float Health;
    public float MaxHealth;
}
