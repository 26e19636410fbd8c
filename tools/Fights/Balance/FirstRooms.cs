using Fights.Players;
using Talvik.Encounters;

namespace Fights.Balance;

/// <summary>
/// Every ordinary fight against rested squads of the room's power. None should cost a hero there, last for ever, or leave the hand idle for long.
/// </summary>
internal sealed class FirstRooms : ITask
{
    private const int Shown = 40;

    public bool Run(int first, int count)
    {
        var all = ITask.PlayAll(first, count, static (game, seed) => PlayAll(game, seed).ToList()).SelectMany(static fights => fights).ToList();
        foreach (var realm in all.GroupBy(static fight => fight.Foe.Split('/')[1])) Tell(realm.Key, [.. realm]);
        TellWorst("Where heroes fall most", static fights => fights.Count(Cost));
        TellWorst("Where the hand waits longest", static fights => fights.Where(static fight => fight.Hand == Skill.Good).Average(static fight => fight.LongestWait));
        return true;

        void TellWorst(string title, Func<IGrouping<string, Moments.Outcome>, double> order)
        {
            Console.WriteLine($"{title}:");
            foreach (var fight in all.GroupBy(static fight => fight.Foe).OrderByDescending(order).Take(Shown)) Tell(fight.Key, [.. fight]);
        }
    }

    private static IEnumerable<Moments.Outcome> PlayAll(FightGame game, int seed) =>
        from foes in game.Assets.All<EncounterEvent>()
        where foes.AssetName.StartsWith("fights/") && !foes.AllEnemies().Any(static foe => foe.IsBoss || WholeRun.IsMiniBoss(foe))
        from hand in (Skill?[])[null, Skill.Middling, Skill.Good]
        select Moments.Play(game, foes, seed, hand, odds: 1);

    private static bool Cost(Moments.Outcome fight) => fight.Lowest <= 0;

    private static void Tell(string title, List<Moments.Outcome> fights)
    {
        Console.WriteLine($"  {title,-44} auto-play {Say(null)}   middling {Say(Skill.Middling)}   good {Say(Skill.Good)}");

        string Say(Skill? hand)
        {
            var played = fights.FindAll(fight => fight.Hand == hand);
            return $"{played.Average(static fight => fight.Seconds),3:f0} s, a hero falls in {100.0 * played.Count(Cost) / played.Count,3:f0} %"
                + (hand == null ? "" : $", waits {played.Average(static fight => fight.LongestWait),4:f1} s");
        }
    }
}
