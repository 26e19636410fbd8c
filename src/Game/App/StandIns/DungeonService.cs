using Engine.Streams;
using R3;

namespace Talvik.Dungeon;

// STAND-IN: the run under way and the progress in every realm
public sealed class DungeonService
{
    private readonly CurrentValue<DungeonInstanceDefinition?> _currentDungeon = new(null);

    public Observable<DungeonInstanceDefinition?> ObserveCurrentDungeon => _currentDungeon;

    public void DungeonFinished(bool cleared)
    {
    }
}
