using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Fight;

namespace Fights.Balance;

/// <summary>
/// Ordinary fights in a row against foes who leave players the choice between two answers, by hands that differ only in what they do then. Whoever
/// chooses by what the squad needs has to win at least as many of them as whoever always does the same.
/// </summary>
internal sealed class EitherAnswer : ITask
{
    /// <summary>Fights of a run, and its foes' power beside the usual: so hard that each answer counts.</summary>
    private const int Fights = 3;
    private const float Odds = 4f, Longest = 180;

    private static readonly (string Name, BlowAnswer? Prefers)[] Hands =
        [("chooses", null), ("always stops", BlowAnswer.Stop), ("always heals", BlowAnswer.Heal)];

    public bool Run(int first, int count)
    {
        var runs = ITask.PlayAll(first, count, static (game, seed) =>
            Array.ConvertAll(Hands, hand => Play(game, seed, Skill.Unhurried with { Prefers = hand.Prefers })));
        double[] won = [.. Hands.Select((_, hand) => Tell(Hands[hand].Name, Array.ConvertAll(runs, hands => hands[hand])))];
        return won[0] >= won.Max();
    }

    private static Outcome Play(FightGame game, int seed, Skill hand)
    {
        int all = 0, open = 0, stopped = 0, healed = 0;
        var combat = game.Service<CombatService>();
        using var begun = ToldRuns.ObserveWinding(combat)
            .Subscribe(blow => (all, open) = (all + 1, open + (GreatBlows.CallOf(blow) == BlowAnswer.Either ? 1 : 0)));
        using var ended = GreatBlows.ObserveStopped(combat).Where(static blow => GreatBlows.CallOf(blow) == BlowAnswer.Either)
            .Subscribe(blow => (stopped, healed) = GreatBlows.WasHealedByChoice(blow) ? (stopped, healed + 1) : (stopped + 1, healed));
        EncounterEvent[] rooms = [.. game.Assets.All<EncounterEvent>().Where(LeavesChoice).OrderBy(static foes => foes.AssetName)];
        new Random(seed).Shuffle(rooms);
        var fight = RestedFight.Prepare(game, rooms[0], seed, Odds, pairs: 1);
        fight.Play(new HandPlay(game, hand), Longest);
        float seconds = fight.Seconds;
        for (int i = 1; i < Fights && fight.IsWon; i++)
        {
            fight = fight.Next(rooms[i], pairs: 1);
            fight.Play(new HandPlay(game, hand), Longest);
            seconds += fight.Seconds;
        }
        return new Outcome(fight.IsWon, seconds, fight.Health, all, open, stopped, healed);
    }

    private static bool LeavesChoice(EncounterEvent foes) => foes.AssetName.StartsWith("fights/")
        && !foes.AllEnemies().Any(static foe => foe.LeadsFight || foe.IsBoss) && GreatBlows.WordsOf(foes.AllEnemies()).Contains(BlowAnswer.Either);

    private static double Tell(string name, Outcome[] runs)
    {
        double won = 100 * runs.Average(static run => run.IsWon ? 1 : 0);
        var whole = runs.Where(static run => run.IsWon).DefaultIfEmpty(runs[0]).ToArray();
        Console.WriteLine($"{name,-13} wins {won,4:f1} % of {runs.Length}, in {whole.Average(static run => run.Seconds):f0} s, "
            + $"with {100 * whole.Average(static run => run.Health):f0} % of all health; "
            + $"{100.0 * runs.Sum(static run => run.Open) / runs.Sum(static run => run.All):f0} % of great blows left the choice, "
            + $"{runs.Sum(static run => run.Stopped)} of them were stopped and {runs.Sum(static run => run.Healed)} healed");
        return won;
    }

    /// <param name="All">Great blows that were wound up.</param>
    /// <param name="Open">Those of them that took either answer.</param>
    private sealed record Outcome(bool IsWon, float Seconds, float Health, int All, int Open, int Stopped, int Healed);
}
