namespace Fights.Anything;

/// <summary>Looks for fights in which something impossible happens.</summary>
internal sealed class AnyFights : ITask
{
    public bool Run(int first, int count)
    {
        var all = ITask.PlayAll(first, count, static (game, seed) => new AnyFight(game).Play(seed));
        var wrong = Array.FindAll(all, static fight => fight.Problem != null);
        foreach (var fight in wrong) Console.WriteLine($"{fight.Seed}: {fight.Who}, after {fight.Seconds:f1} s: {fight.Problem}");
        Console.WriteLine(
            $"{all.Length} fights, {all.Average(static fight => fight.Seconds):f0} s on average, {all.Max(static fight => fight.Seconds):f0} s at most, {wrong.Length} went wrong");
        return wrong.Length == 0;
    }
}
