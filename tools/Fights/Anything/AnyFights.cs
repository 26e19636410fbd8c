using System.Text.Json;

namespace Fights.Anything;

/// <summary>Looks for fights in which something impossible happens.</summary>
internal sealed class AnyFights : ITask
{
    public void Play(FightGame game, int[] seeds)
    {
        var fight = new AnyFight(game);
        foreach (int seed in seeds) Console.WriteLine(JsonSerializer.Serialize(fight.Play(seed)));
    }

    public bool Report(IReadOnlyList<string> lines)
    {
        AnyOutcome[] all = [.. lines.Select(static line => JsonSerializer.Deserialize<AnyOutcome>(line)!)];
        var wrong = Array.FindAll(all, static fight => fight.Problem != null);
        foreach (var fight in wrong) Console.WriteLine($"{fight.Seed}: {fight.Who}, after {fight.Seconds:f1} s: {fight.Problem}");
        Console.WriteLine(
            $"{all.Length} fights, {all.Average(static fight => fight.Seconds):f0} s on average, {all.Max(static fight => fight.Seconds):f0} s at most, {wrong.Length} went wrong");
        return wrong.Length == 0;
    }
}
