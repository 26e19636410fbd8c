namespace Talvik.Dungeon;

// STAND-IN: the run under way and the progress in every realm
public sealed class DungeonService
{
    public void DungeonFinished(bool cleared)
    {
    }
}
