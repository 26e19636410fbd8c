using Talvik.Encounters;

namespace Fights.Balance;

/// <summary>Every ordinary fight against rested squads of the room's power. None should cost a hero there, or last for ever.</summary>
internal sealed class FirstRooms : ITask
{
    private const int Shown = 40;

    public bool Run(int first, int count)
    {
        var all = ITask.PlayAll(first, count, static (game, seed) => PlayAll(game, seed).ToList()).SelectMany(static fights => fights).ToList();
        foreach (var realm in all.GroupBy(static fight => fight.Foe.Split('/')[1])) Tell(realm.Key, [.. realm]);
        Console.WriteLine("Where heroes fall most:");
        foreach (var fight in all.GroupBy(static fight => fight.Foe).OrderByDescending(static fight => fight.Count(Cost)).Take(Shown))
            Tell(fight.Key, [.. fight]);
        return true;
    }

    private static IEnumerable<Moments.Outcome> PlayAll(FightGame game, int seed) =>
        from foes in game.Assets.All<EncounterEvent>()
        where foes.AssetName.StartsWith("fights/") && !foes.AllEnemies().Any(static foe => foe.IsBoss || WholeRun.IsMiniBoss(foe))
        from isAuto in (bool[])[true, false]
        select Moments.Play(game, foes, seed, isAuto, odds: 1);

    private static bool Cost(Moments.Outcome fight) => fight.Lowest <= 0;

    private static void Tell(string title, List<Moments.Outcome> fights)
    {
        var (auto, good) = (fights.FindAll(static fight => fight.IsAuto), fights.FindAll(static fight => !fight.IsAuto));
        Console.WriteLine($"  {title,-44} auto-play {Say(auto)}   good play {Say(good)}");

        static string Say(List<Moments.Outcome> fights) =>
            $"{fights.Average(static fight => fight.Seconds),3:f0} s, a hero falls in {100.0 * fights.Count(Cost) / fights.Count,3:f0} %";
    }
}
