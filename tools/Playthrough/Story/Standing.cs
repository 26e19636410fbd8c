namespace Playthrough;

/// <summary>How far a player is after a run and the errands that follow it. The opening run is run 0.</summary>
public sealed record Standing(int Run, double Minutes, int PlayerLevel, int SquadPower, int Heroes, int Quests, int CoinsWon, int GemsWon)
{
    public int RunsWithDefeat { get; init; }
    public int RunsLost { get; init; }

    /// <summary>Runs without <see cref="News"/>, and the most of them in a row.</summary>
    public int StaleRuns { get; init; }
    public int LongestStale { get; init; }

    /// <summary>Runs after which nobody of the squad could gain a level with what lay in the bag.</summary>
    public int RunsWithoutGrowth { get; init; }

    /// <summary>Runs that brought a whole thing home: a hero, a summon, a recipe, or the last tokens for somebody's next rank.</summary>
    public int RunsWithTrophy { get; init; }

    /// <summary>Who and what came home with this run to play with.</summary>
    public List<string> Arrivals { get; init; } = [];
}
