namespace Talvik.Screens.CombatHud;

/// <summary>The squad against the room.</summary>
public sealed class CombatTopBarModel
{
    /// <summary>As everywhere else. What the squad can still do decides how hard the room is, and only that.</summary>
    public int SquadPowerLevel;
    public int SquadStrength;
    public int DungeonPowerLevel;
    public Action? OnTypePressed;
}
