using Engine.Content;
using Talvik.Dungeon;

namespace Talvik.World;

// STAND-IN: a world as the realm screens need it
public sealed class WorldDefinition : Asset
{
    [Authored(IsId = true)] public string ID = "";
    public DungeonInstanceDefinition? DungeonDefinition;
}
