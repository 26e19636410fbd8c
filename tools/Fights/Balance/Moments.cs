using System.Text.Json;
using Fights.Players;
using Talvik.Encounters;

namespace Fights.Balance;

/// <summary>
/// Every mini-boss against rested squads, by auto-play and played well. The great blow of each must be felt, and alone lose no fight.
/// </summary>
internal sealed class Moments : ITask
{
    private const int HighestLevel = 30;
    private const float Odds = 0.85f, Longest = 300;

    public void Play(FightGame game, int[] seeds)
    {
        foreach (int seed in seeds)
            foreach (var foes in game.Assets.All<EncounterEvent>().Where(static foes => foes.AllEnemies().Any(WholeRun.IsMiniBoss)))
                foreach (bool isAuto in (bool[])[true, false])
                    Console.WriteLine(JsonSerializer.Serialize(Play(game, foes, seed, isAuto)));
    }

    public bool Report(IReadOnlyList<string> lines)
    {
        var all = lines.Select(static line => JsonSerializer.Deserialize<Outcome>(line)!).ToList();
        foreach (var foe in all.GroupBy(static fight => fight.Foe).OrderBy(static foe => foe.Key))
        {
            var (auto, good) = (foe.Where(static fight => fight.IsAuto).ToList(), foe.Where(static fight => !fight.IsAuto).ToList());
            Console.WriteLine($"{foe.Key,-40} {auto.Average(static fight => fight.Seconds),3:f0} s   least health, what is left: "
                + $"auto-play {Health(auto)}   good play {Health(good)}   {auto.Count(static fight => !fight.IsWon)} and "
                + $"{good.Count(static fight => !fight.IsWon)} of {good.Count} lost");
        }
        return true;

        static string Health(List<Outcome> fights) =>
            $"{100 * fights.Average(static fight => fight.Least),3:f0} {100 * fights.Average(static fight => fight.Left),3:f0} %";
    }

    private static Outcome Play(FightGame game, EncounterEvent foes, int seed, bool isAuto)
    {
        var random = new Random(seed);
        var squad = WholeRun.DrawSquad(game, random);
        int level = random.Next(HighestLevel + 1);
        foreach (var hero in squad) game.Train(hero, level, random);
        var fight = Fight.First(game, squad, foes, seed, Odds);
        var player = new Watcher(isAuto ? new AutoPlay(game) : new GoodPlay(game));
        fight.Play(player, Longest);
        string foe = foes.AllEnemies().First(WholeRun.IsMiniBoss).AssetName;
        return new Outcome(foe, isAuto, fight.Seconds, player.Least, fight.Health, fight.IsWon);
    }

    private sealed class Watcher(IPlayer player) : IPlayer
    {
        public float Least { get; private set; } = 1;

        public void Step(Fight fight)
        {
            Least = Math.Min(Least, fight.Health);
            player.Step(fight);
        }
    }

    private sealed record Outcome(string Foe, bool IsAuto, float Seconds, float Least, float Left, bool IsWon);
}
