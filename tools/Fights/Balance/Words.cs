/*
 * Plays ordinary encounters with a middling hand and prints how their great blows are spread over
 * each fight. Run has every game play the whole list for its seed, flattens the results and
 * averages them by encounter, by realm and over all. Play measures one fight through two
 * subscriptions that note times while it runs, and packs them into a Told, from which Tell and
 * Share make the text.
 */
using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Fight;

namespace Fights.Balance;

/// <summary>
/// Every ordinary fight against rested squads, as a middling hand plays it: what its foes ask for, how soon the first word comes, for how long
/// players have nothing to decide, and how long the fight still lasts after the last word.
/// </summary>
internal sealed class Words : ITask
{
    /// <summary>
    /// Seconds after which a fight is cut off; it then counts with the time reached, whether or not
    /// anybody has won.
    /// </summary>
    private const float Longest = 300;

    /// <summary>Seconds within which players expect something to do, and after which a stretch or an end feels empty.</summary>
    private const float Soon = 4, Empty = 6;

    public bool Run(int first, int count)
    {
        var all = ITask.PlayAll(first, count, PlayAll).SelectMany(static fights => fights).ToList();
        foreach (var fight in all.GroupBy(static fight => fight.Foes).OrderBy(static fight => fight.Key))
            Console.WriteLine($"{fight.Key["fights/".Length..],-42} {Tell([.. fight])}  {fight.First().Asks}");
        // The realm is the second part of the asset name: fights/marsh/toads counts under marsh.
        // These lines are unsorted and come in the order in which realms first appear.
        foreach (var realm in all.GroupBy(static fight => fight.Foes.Split('/')[1])) Console.WriteLine($"{realm.Key,-42} {Tell([.. realm])}");
        Console.WriteLine($"All {Tell(all)}; the first word after {Soon} s in {Share(all, static fight => fight.First > Soon)}, "
            + $"nothing to decide for {Empty} s in {Share(all, static fight => fight.Lull > Empty)}, at the end in {Share(all, static fight => fight.Rest > Empty)}");
        return true;
    }

    private static List<Told> PlayAll(FightGame game, int seed) => [
        .. from foes in game.Assets.All<EncounterEvent>()
           where foes.AssetName.StartsWith("fights/") && !foes.AssetName.Contains("opening-run")
               && !foes.AllEnemies().Any(static foe => foe.LeadsFight)
           select Play(game, foes, seed)];

    private static Told Play(FightGame game, EncounterEvent foes, int seed)
    {
        var fight = RestedFight.Prepare(game, foes, seed, odds: 1, pairs: 1);
        var combat = game.Service<CombatService>();
        // Taken before the fight is played, because foes that arrive later join fight.Foes and
        // would change the counts.
        string asks = AsksOf(fight);
        List<float> words = [];
        float last = 0;
        int paired = 0;
        using var begun = ToldRuns.ObserveWinding(combat).Subscribe(_ => words.Add(fight.Seconds));
        using var watch = Observable.EveryUpdate().Subscribe(_ =>
        {
            // An update counts only while a great blow is being wound up or a living foe has an
            // opening. So last ends at the latest such moment, and stays 0 if there was none,
            // which makes Rest the whole fight.
            if (!GreatBlows.IsAnyWoundUp(combat) && !fight.Foes.Any(static foe => !foe.IsDead && GreatBlows.FindOpening(foe) != null)) return;
            last = fight.Seconds;
            if (GreatBlows.FindWoundUp(combat).Any(static blow => GreatBlows.FindPartner(blow) != null)) paired = 1;
        });
        var hand = new HandPlay(game, Skill.Middling);
        fight.Play(hand, Longest);
        // A fight without any word counts its full length as the wait for the first. The appended
        // 0 keeps Max from throwing when there were no lulls.
        return new Told(foes.AssetName, asks, words.DefaultIfEmpty(fight.Seconds).First(), hand.Chances.Lulls.Append(0).Max(),
            fight.Seconds - last, fight.Seconds, paired);
    }

    /// <summary>Foe by foe, before any has arrived later.</summary>
    private static string AsksOf(Fight fight) => string.Join("; ", fight.Foes.GroupBy(static foe => foe.Name)
        .Select(static kind => $"{kind.Count()} {kind.Key}: {string.Join(' ', GreatBlows.Of(kind.First()).Select(GreatBlows.CallOf))}"));

    private static string Tell(List<Told> fights) =>
        $"{fights.Average(static fight => fight.Seconds),3:f0} s, first {fights.Average(static fight => fight.First),4:f1} (at most {fights.Max(static fight => fight.First),4:f1}), "
        + $"lull {fights.Average(static fight => fight.Lull),4:f1}, end {fights.Average(static fight => fight.Rest),4:f1}, pair {Share(fights, static fight => fight.Paired > 0)}";

    private static string Share(List<Told> fights, Predicate<Told> fits) => $"{100.0 * fights.FindAll(fits).Count / fights.Count,3:f0} %";

    private sealed record Told(string Foes, string Asks, float First, float Lull, float Rest, float Seconds, int Paired);
}
