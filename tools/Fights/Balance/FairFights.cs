/*
 * Plays fights and prints two tables from the same results; Run returns true whatever they show,
 * so it reports and does not judge. PlayAll gives one FairFight for each fight and hand with a
 * seed, and Play fills it from the finished fight and from the Surprises that watched it. Run
 * flattens the results of all seeds, groups them by fight and hand for the first table, and by
 * great blow, from the good hand alone, for the second.
 */
using Fights.Players;
using Talvik.Encounters;
using Talvik.Fight;

namespace Fights.Balance;

/// <summary>
/// Every fight of the realms after the first against rested squads of the room's power, once without any press and once played well. Means over whole
/// runs hide the single fight in which somebody falls before the player could do anything about it.
/// </summary>
internal sealed class FairFights : ITask
{
    private const float Longest = 300;

    /// <summary>
    /// The order decides the columns: PlayAll goes through the hands in this order for each fight,
    /// and GroupBy keeps the order of first appearance.
    /// </summary>
    private static readonly Skill[] Hands = [Skill.Absent, Skill.Good];

    public bool Run(int first, int count)
    {
        var all = ITask.PlayAll(first, count, PlayAll).SelectMany(static fights => fights).ToList();
        Console.WriteLine("Without a press | played well: seconds, the most that a hero lost within 4 s in % (mean, worst), fallen heroes, won %");
        // The mean runs over both hands, so a fight with plunges of 0.9 without a press and 0.3
        // played well is sorted as 0.6.
        foreach (var fight in all.GroupBy(static fight => fight.Foes).OrderByDescending(static fight => fight.Average(static one => one.Plunge)))
        {
            var hands = fight.GroupBy(static one => one.Hand, static (_, played) => Tell([.. played]));
            Console.WriteLine($"  {fight.Key["fights/".Length..],-48}{string.Join("  |", hands)}");
        }

        Console.WriteLine("\nGreat blows against good play: how many neither a card nor a potion could answer");
        var begun = all.Where(static fight => fight.Hand == Skill.Good).SelectMany(static fight => fight.Begun);
        foreach (var blow in begun.GroupBy(static one => one.Blow)
            .OrderByDescending(static blow => blow.Average(static one => one.HasAnswer ? 0 : 1)))
            Console.WriteLine($"  {blow.Key,-48} {100 * blow.Average(static one => one.HasAnswer ? 0.0 : 1),3:f0} % of {blow.Count()}");
        return true;
    }

    private static List<FairFight> PlayAll(FightGame game, int seed) => [
        .. from foes in game.Assets.All<EncounterEvent>()
           where WholeRun.Realms.Skip(1).Any(realm => foes.AssetName.StartsWith($"fights/{realm}/"))
           from hand in Hands
           select Play(game, foes, seed, hand)];

    private static FairFight Play(FightGame game, EncounterEvent foes, int seed, Skill hand)
    {
        game.Equip();
        var fight = RestedFight.Prepare(game, foes, seed, odds: 1);
        // Has to exist before the fight is played, since it gathers Plunge and Begun meanwhile.
        // Both are read before it is disposed of.
        using var surprises = new Surprises(game.Service<CombatService>(), fight);
        fight.Play(new HandPlay(game, hand), Longest);
        return new FairFight(foes.AssetName, hand, fight.Seconds, surprises.Plunge, fight.Heroes.Count(static hero => hero.Stats.IsDead), fight.IsWon,
            surprises.Begun);
    }

    /// <summary>
    /// Fallen is a mean number of heroes, not a share: two fallen in four fights print as 0.5.
    /// </summary>
    private static string Tell(FairFight[] fights) =>
        $"{fights.Average(static fight => fight.Seconds),4:f0} s {100 * fights.Average(static fight => fight.Plunge),3:f0} "
        + $"{100 * fights.Max(static fight => fight.Plunge),3:f0} %{fights.Average(static fight => fight.Fallen),4:f1} "
        + $"{100 * fights.Average(static fight => fight.IsWon ? 1.0 : 0),3:f0} %";

    private sealed record FairFight(
        string Foes, Skill Hand, float Seconds, float Plunge, int Fallen, bool IsWon, IReadOnlyList<BegunBlow> Begun);
}
