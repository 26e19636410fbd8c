using Talvik.Encounters;

namespace Playthrough;

/// <summary>Counts the runs that held nothing a player had not met before: no place, fight, foe or talk.</summary>
internal sealed class News
{
    private readonly HashSet<string> _met = [];
    private bool _hasSome;
    private int _staleInARow;

    public int StaleRuns { get; private set; }

    /// <summary>The most of them one after another.</summary>
    public int LongestStale { get; private set; }

    public void Enter(EncounterConfig room) => _hasSome |= Sights(room).Count(_met.Add) > 0;

    /// <summary>What is said at home counts for the run after it.</summary>
    public void Hear(string line) => _hasSome |= _met.Add(line);

    /// <returns>Whether the run was stale.</returns>
    public bool EndRun()
    {
        bool isStale = !_hasSome;
        _hasSome = false;
        if (isStale) StaleRuns++;
        _staleInARow = isStale ? _staleInARow + 1 : 0;
        LongestStale = Math.Max(LongestStale, _staleInARow);
        return isStale;
    }

    /// <summary>One more door makes no new place of a room.</summary>
    private static IEnumerable<string> Sights(EncounterConfig room) =>
        [$"{room.Scene?.AssetName.Replace("-with-side-door", "")}", $"{room.Event?.AssetName}",
            .. room.Event?.AllEnemies().Select(static foe => foe.Name) ?? []];
}
