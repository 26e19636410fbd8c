/*
 * Tells whether a world is still closed to the player.
 */
namespace Talvik.Worlds;

public readonly record struct WorldState(bool Locked)
{
    /// <summary>
    /// Worlds without an entry count as locked; `default(WorldState)` would read as open.
    /// </summary>
    public static WorldState Default => new(Locked: true);
}
