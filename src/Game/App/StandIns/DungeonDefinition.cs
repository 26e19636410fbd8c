using Engine.Content;

namespace Talvik.Dungeon;

// STAND-IN: a realm's layout with its rooms and pools
public sealed class DungeonDefinition : Asset
{
    public int MinBranches;
    public int MaxBranches;
    public int MinBranchLength;
    public int MaxBranchLength;
    public int MaxBranchesPerRoom;
    public int MinSpecialRooms;
    public int MaxSpecialRooms;
}
