using Engine.Content;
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

    public bool Run(int first, int count)
    {
        var all = ITask.PlayAll(first, count, static (game, seed) => PlayAll(game, seed).ToList());
        foreach (var foe in all.SelectMany(static fights => fights).GroupBy(static fight => fight.Foe).OrderBy(static foe => foe.Key))
        {
            var (auto, good) = (foe.Where(static fight => fight.Hand == null).ToList(), foe.Where(static fight => fight.Hand != null).ToList());
            Console.WriteLine($"{foe.Key,-32} {auto.Average(static fight => fight.Seconds),3:f0} s   "
                + $"heaviest blow, lowest hero, what is left, rings: auto-play {Health(auto)}   good play {Health(good)}   {auto.Count(static fight => !fight.IsWon)} and "
                + $"{good.Count(static fight => !fight.IsWon)} of {good.Count} lost");
        }
        return true;

        static string Health(List<Outcome> fights) =>
            $"{100 * fights.Average(static fight => fight.Heaviest),3:f0} {100 * fights.Average(static fight => fight.Lowest),3:f0} "
            + $"{100 * fights.Average(static fight => fight.Left),3:f0} %, "
            + $"{fights.Sum(static fight => fight.Stopped) / (double)fights.Count:f1} of {fights.Average(static fight => fight.Rings):f1} stopped";
    }

    private static IEnumerable<Outcome> PlayAll(FightGame game, int seed) =>
        from foes in game.Assets.All<EncounterEvent>()
        where foes.AllEnemies().Any(WholeRun.IsMiniBoss)
        from hand in (Skill?[])[null, Skill.Good]
        select Play(game, foes, seed, hand, Odds);

    /// <param name="odds">The room's power beside the squad's.</param>
    internal static Outcome Play(FightGame game, EncounterEvent foes, int seed, Skill? hand, float odds)
    {
        var random = new Random(seed);
        var squad = WholeRun.DrawSquad(game, random);
        int level = random.Next(HighestLevel + 1);
        foreach (var hero in squad) game.Train(hero, level, random);
        var fight = Fight.First(game, squad, foes, seed, odds);
        IPlayer played = hand == null ? new AutoPlay(game) : new HandPlay(game, hand);
        var player = new Watcher(played);
        fight.Play(player, Longest);
        string foe = (foes.AllEnemies().FirstOrDefault(WholeRun.IsMiniBoss) as Asset ?? foes).AssetName;
        return new Outcome(foe, hand, fight.Seconds, player.Heaviest, player.Lowest, fight.Health, fight.IsWon,
            fight.Ledger.RingsStopped, fight.Ledger.RingsStopped + fight.Ledger.RingsLanded,
            played is HandPlay byHand ? byHand.Waits(fight.Seconds).Max() : 0);
    }

    private sealed class Watcher(IPlayer player) : IPlayer
    {
        private float[] _health = [];

        /// <summary>The most that a hero had lost from one frame to the next, and the least that any had left, as shares of all health.</summary>
        public float Heaviest { get; private set; }
        public float Lowest { get; private set; } = 1;

        public void Step(Fight fight)
        {
            float[] health = Array.ConvertAll(fight.Heroes, static hero => hero.Stats.HealthShare);
            Heaviest = Math.Max(Heaviest, _health.Zip(health, static (before, now) => before - now).DefaultIfEmpty().Max());
            Lowest = Math.Min(Lowest, health.Min());
            _health = health;
            player.Step(fight);
        }
    }

    /// <param name="Hand">None for auto-play.</param>
    /// <param name="LongestWait">Seconds in which the hand had nothing to do.</param>
    internal sealed record Outcome(
        string Foe, Skill? Hand, float Seconds, float Heaviest, float Lowest, float Left, bool IsWon, int Stopped, int Rings, float LongestWait);
}
