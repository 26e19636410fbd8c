using Engine.Content;

namespace Talvik.Dungeon;

// STAND-IN: a realm as the player meets it
public sealed class DungeonInstanceDefinition : Asset
{
    public DungeonDefinition? DungeonDefinition;
}
