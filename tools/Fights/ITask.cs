using Talvik.Host;

namespace Fights;

/// <summary>Something to find out by many fights.</summary>
public interface ITask
{
    /// <summary>Plays a fight or more for each seed, and says what they mean together.</summary>
    /// <returns>False if something is wrong.</returns>
    bool Run(int first, int count);

    /// <summary>On all cores. What comes of a seed follows from it alone, since each has a fresh game.</summary>
    protected static T[] PlayAll<T>(int first, int count, Func<FightGame, int, T> play) =>
        WindowlessGame.SideBySide(count, Environment.ProcessorCount, i =>
        {
            try
            {
                using var game = new FightGame(Path.GetFullPath("content"));
                return play(game, first + i);
            }
            catch (Exception failure)
            {
                throw new InvalidOperationException($"It went wrong with seed {first + i}.", failure);
            }
        });
}
