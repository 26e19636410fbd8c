/*
 * Carries the player's progress to and from the save; PlayerService replaces what is missing with
 * defaults.
 */
namespace Talvik.Player;

public sealed class PlayerSaveData
{
    public string? Name;
    public int Level;

    /// <summary>Experience within the level.</summary>
    public int Xp;
    /// <summary>
    /// Indices into the level table, where 0 is the first level.
    /// </summary>
    public List<int>? LevelRewardsClaimed;
}
