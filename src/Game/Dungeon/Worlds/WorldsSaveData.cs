/*
 * Carries the lock of each world, by its id, in the save.
 */
namespace Talvik.Worlds;

public sealed class WorldsSaveData
{
    public List<WorldStateSaveData>? WorldStates;
}

public sealed class WorldStateSaveData
{
    public string? Id;
    public bool Locked;
}
