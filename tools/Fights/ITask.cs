namespace Fights;

/// <summary>Something to find out by many fights.</summary>
internal interface ITask
{
    /// <summary>Plays a share of them and writes a line about each.</summary>
    void Play(FightGame game, int[] seeds);

    /// <summary>Says what all the lines mean together.</summary>
    /// <returns>False if something is wrong.</returns>
    bool Report(IReadOnlyList<string> lines);
}
