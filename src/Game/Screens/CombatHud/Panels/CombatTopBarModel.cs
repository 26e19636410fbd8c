namespace Talvik.Screens.CombatHud;

/// <summary>The squad against the room.</summary>
public sealed class CombatTopBarModel
{
    /// <summary>What the squad can still do: wounds take some of its power away.</summary>
    public int SquadStrength;
    public int DungeonPowerLevel;
    public Action? OnTypePressed;
}
