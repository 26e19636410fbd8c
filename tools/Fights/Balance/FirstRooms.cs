/*
 * Plays the fights in which no foe leads, and prints one line for each realm, then three rankings
 * of single fights. RestedFight.PlayAll brings the results of the different hands in one list,
 * which Run groups by realm or by fight, and Tell splits again by hand. Nothing is judged: Run
 * returns true in any case.
 */
using Fights.Players;

namespace Fights.Balance;

/// <summary>
/// Every ordinary fight against rested squads of the room's power. None should cost a hero there, last for ever, or leave the hand idle for
/// long.
/// </summary>
internal sealed class FirstRooms : ITask
{
    private const int Shown = 40;

    public bool Run(int first, int count)
    {
        var all = ITask.PlayAll(first, count, static (game, seed) => RestedFight.PlayAll(game, seed, odds: 1,
            static foes => !foes.AllEnemies().Any(static foe => foe.LeadsFight))).SelectMany(static fights => fights).ToList();
        // Names read as fights/realm/fight, so the second piece is the realm.
        foreach (var realm in all.GroupBy(static fight => fight.Foe.Split('/')[1])) Tell(realm.Key, [.. realm]);
        // Falls count here whichever hand played, while the two rankings below look at the good
        // hand alone. The lines printed still show all three hands.
        TellWorst("Where heroes fall most", static fights => fights.Count(static fight => fight.HasFallen));
        TellWorst("Which last longest",
            static fights => fights.Where(static fight => fight.Hand == Skill.Good).Average(static fight => fight.Seconds));
        TellWorst("Where the hand waits longest",
            static fights => fights.Where(static fight => fight.Hand == Skill.Good).Average(static fight => fight.LongestWait));
        return true;

        void TellWorst(string title, Func<IGrouping<string, RestedFight>, double> order)
        {
            Console.WriteLine($"{title}:");
            foreach (var fight in all.GroupBy(static fight => fight.Foe).OrderByDescending(order).Take(Shown)) Tell(fight.Key, [.. fight]);
        }
    }

    private static void Tell(string title, List<RestedFight> fights)
    {
        Console.WriteLine($"  {title,-44} auto-play {Say(null)}   middling {Say(Skill.Middling)}   good {Say(Skill.Good)}");

        string Say(Skill? hand)
        {
            // A null hand stands for auto-play. Each group needs fights by all three hands,
            // because Average throws on an empty list.
            var played = fights.FindAll(fight => fight.Hand == hand);
            return $"{played.Average(static fight => fight.Seconds),3:f0} s, "
                + $"a hero falls in {100.0 * played.Count(static fight => fight.HasFallen) / played.Count,3:f0} %"
                + (hand == null ? "" : $", waits {played.Average(static fight => fight.LongestWait),4:f1} s, "
                    + $"last foe alone {played.Average(static fight => fight.Alone),4:f1} s, "
                    + $"tanks lose {100 * played.Average(static fight => fight.InFront),3:f0} %, "
                    + $"others {100 * played.Average(static fight => fight.Behind),3:f0} %");
        }
    }
}
