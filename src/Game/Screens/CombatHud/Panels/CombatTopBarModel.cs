namespace Talvik.Screens.CombatHud;

/// <summary>The squad against the room.</summary>
public sealed class CombatTopBarModel
{
    public int SquadPowerLevel;
    public int DungeonPowerLevel;
    public Action? OnTypePressed;
}
