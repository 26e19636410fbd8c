/*
 * Plays fights by seed, prints the problem and a command to play the fight again for whichever one
 * went wrong, and passes the run when none did.
 */
namespace Fights.Anything;

/// <summary>Looks for fights in which something impossible happens.</summary>
internal sealed class AnyFights : ITask
{
    public bool Run(int first, int count)
    {
        var all = ITask.PlayAll(first, count, static (game, seed) =>
        {
            var fight = new AnyFight(game).Play(seed);
            if (fight.Problem != null)
                Console.WriteLine($"{fight.Who}, after {fight.Seconds:f1} s: {fight.Problem}\nAgain with: Fights any 1 {seed}\n");
            return fight;
        });
        int wrong = all.Count(static fight => fight.Problem != null);
        // Average and Max throw on an empty array, so at least one fight must have been played.
        Console.WriteLine($"{all.Length} fights, {all.Average(static fight => fight.Seconds):f0} s on average, "
            + $"{all.Max(static fight => fight.Seconds):f0} s at most, {wrong} went wrong");
        return wrong == 0;
    }
}
