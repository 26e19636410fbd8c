/*
 * Plays whole runs with one treat after another and prints a row for each, below a row headed
 * nothing. For each name Run plays all seeds with two hands, an unhurried and a good one, and Tell
 * sums up the runs of one hand.
 */
using Fights.Players;
using Talvik.Treats;

namespace Fights.Balance;

/// <summary>What each treat of a chest is worth to a squad that has it from its first fight on: one that changes nothing is no choice.</summary>
internal sealed class WorthOfFinds : ITask
{
    public bool Run(int first, int count)
    {
        string[] names = ["",
            .. ITask.PlayAll(first, 1, static (game, _) => game.Assets.All<Treat>().Select(static treat => treat.Name).Order().ToArray())[0]];
        foreach (string name in names)
        {
            RunOutcome[][] runs = ITask.PlayAll(first, count, (game, seed) => new[] { Skill.Unhurried, Skill.Good }.Select(hand =>
            {
                // Declared per run, so that each run hands out its treat once, at its first fight.
                bool isBegun = false;
                return new WholeRun(game).Play(seed, hand, onFight: fight =>
                {
                    if (!isBegun && game.Assets.All<Treat>().FirstOrDefault(treat => treat.Name == name) is { } treat)
                        foreach (var hero in fight.Heroes.Where(treat.Helps)) hero.Enjoy(treat);
                    isBegun = true;
                });
            }).ToArray());
            Console.WriteLine($"{(name == "" ? "nothing" : name),-18} {Tell(hand: 0)}; quick: {Tell(hand: 1)}");

            string Tell(int hand)
            {
                // Rooms of all runs are pooled: a run of ten rooms weighs ten times as much as one
                // of a single room, while wins count once per run.
                RoomOutcome[] rooms = [.. runs.SelectMany(run => run[hand].Rooms)];
                return $"wins {100 * runs.Average(run => run[hand].Won ? 1 : 0),3:f0} %, {rooms.Average(static room => room.Seconds):f1} s a fight, "
                    + $"the most hurt hero had {100 * rooms.Average(static room => room.Lowest):f0} % left, mana {rooms.SelectMany(static room => room.Mana).Average():f0}";
            }
        }
        return true;
    }
}
