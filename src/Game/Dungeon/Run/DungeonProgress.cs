namespace Talvik.Run;

/// <summary>What happens to a run.</summary>
public enum DungeonProgress
{
    Start = 0,

    /// <summary>The party has fallen and was brought back.</summary>
    Revive = 1,
    Failed = 2,
    Cleared = 3,
}
