/*
 * Plays boss encounters with auto-play and two skills of hand, then prints a row for each fight
 * and a summary for each pairing of encounter and hand. PlayAll goes through the pairings for one
 * seed, and Play prepares a fight, has a BossFight watch it, plays it and closes the record with
 * End. That order matters: the watch needs the prepared foes, and End needs the outcome. The
 * report is made from the BossFight records alone, after the playing is over.
 */
using Fights.Players;
using R3;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Summons;

namespace Fights.Balance;

/// <summary>
/// Every great boss against rested squads, fight by fight: how soon it is felt, how long nothing is asked or feared, and what each third of
/// its health brings. A mean over whole fights hides a dull half minute.
/// </summary>
/// <param name="tells">Tells every fight blow by blow too.</param>
/// <param name="isMini">Those of mini-bosses instead.</param>
internal sealed class BossFights(bool tells, bool isMini = false) : ITask
{
    private const float Longest = 300;

    /// <summary>The boss's power beside the squad's: players come with about so much of a lead.</summary>
    private const float Odds = 0.83f;

    /// <summary>
    /// Null is auto-play.
    /// </summary>
    private static readonly Skill?[] Hands = [null, Skill.Middling, Skill.Good];

    public bool Run(int first, int count)
    {
        BossFight[] all = [.. ITask.PlayAll(first, count, PlayAll).SelectMany(static fights => fights)];
        // Told stays empty unless tells is set. Each fight fills a list of its own, so the lines
        // of different fights do not mix.
        foreach (string line in all.SelectMany(static fight => fight.Told)) Console.WriteLine(line);
        foreach (var boss in all.GroupBy(static fight => fight.Foes).OrderBy(static boss => boss.Key))
        {
            // The cut relies on the prefix that PlayAll demands of asset names.
            Console.WriteLine($"\n{boss.Key["fights/".Length..]}\n"
                + "  seed hand       won seconds | somebody below 80 % after | nothing asked or feared for | bar stands still for | "
                + "worst hit without a sign | third by third: seconds, what the weakest hero had left, great blows (! landed) | squad");
            foreach (var hand in boss.GroupBy(static fight => fight.Hand))
            {
                BossFight[] fights = [.. hand];
                foreach (var fight in fights) Console.WriteLine(fight);
                // LastBlow stays empty until the boss dies, so a fight lost with the boss still
                // standing would add a blank cause to the tally.
                var lastBlows = fights.Where(static fight => fight.IsWon).CountBy(static fight => fight.LastBlow)
                    .OrderByDescending(static blow => blow.Value);
                // FirstWound is infinite when nobody fell below 80 %. That sorts last and leaves
                // the middle value usable, where a mean would become infinite. Differences with a
                // missing moment are null, so those fights drop out of that figure.
                Console.WriteLine($"  {Skill.NameOf(hand.Key)}: {100 * fights.Average(static fight => fight.IsWon ? 1.0 : 0):f0} % won; "
                    + $"in the middle fight {Middle(static fight => fight.Seconds)} s, "
                    + $"below 80 % after {Middle(static fight => fight.FirstWound)} s, "
                    + $"nothing for {Middle(static fight => fight.LongestPeace)} s, "
                    + $"bar still for {Middle(static fight => fight.LongestStandstill)} s, "
                    + $"locked without a word for {Middle(static fight => fight.LongestLock)} s, at most {fights.Max(static fight => fight.LongestLock):f0} s\n"
                    + $"    in the last third {Middle(static fight => fight.LastSeconds)} s, "
                    + $"weakest hero {Middle(static fight => 100 * fight.LastLowest)} %, "
                    + $"somebody below 35 % in {Share(static fight => fight.LastLowest < BossFight.InDanger)} %; "
                    + $"a potion in {Share(static fight => fight.Potions > 0)} %, "
                    + $"{fights.Average(static fight => fight.Potions):f1} a fight; "
                    + $"{fights.Average(static fight => fight.LastBlows):f1} great blows, "
                    + $"{fights.Average(static fight => fight.LastLanded):f1} landed\n"
                    + $"    storm in {Share(static fight => fight.Storm.From != null)} %, {Stage(static storm => storm.From)}, "
                    + $"awaited for {fights.Average(static fight => fight.StormAwaited):f1} s, "
                    + $"at most {fights.Max(static fight => fight.StormAwaited):f1} s, "
                    + $"over {Stage(static storm => storm.Until)}, "
                    + $"then on its knees for {Seconds(static fight => fight.GotUpAfter - fight.Storm.Until?.Seconds)} s, "
                    + $"last stand {Seconds(static fight => fight.IsWon ? fight.Seconds - fight.GotUpAfter : null)} s; "
                    + $"last blow: {string.Join(", ", lastBlows.Select(static blow => $"{blow.Key} {blow.Value}"))}");

                string Share(Func<BossFight, bool> fits) => $"{100 * fights.Average(fight => fits(fight) ? 1.0 : 0):f0}";
                string Stage(Func<(Moment? From, Moment? Until), Moment?> moment) =>
                    $"{Seconds(fight => moment(fight.Storm)?.Seconds)} s at {Seconds(fight => 100 * moment(fight.Storm)?.Health)} %";
                // OfType drops the nulls, and the pattern lets through just a list with something
                // in it; otherwise a dash is printed. Of ten sorted values it shows the sixth,
                // then the second and the tenth as the range.
                string Seconds(Func<BossFight, float?> value) => fights.Select(value).OfType<float>().Order().ToArray() is [_, ..] all
                    ? $"{all[all.Length / 2]:f0} ({all[all.Length / 10]:f0} to {all[all.Length * 9 / 10]:f0})" : "-";
                // Of four fights this takes the third smallest value, the upper of the two in the
                // middle. A group from GroupBy has at least one fight, so the index exists.
                string Middle(Func<BossFight, float> value) => $"{fights.Select(value).Order().ElementAt(fights.Length / 2):f0}";
            }
        }
        return true;
    }

    /// <summary>
    /// Filling a list here plays the fights at once, while the game is at hand; a bare query would
    /// put them off until the report reads it. The hands take their turns at the same encounter
    /// with the same seed.
    /// </summary>
    private List<BossFight> PlayAll(FightGame game, int seed) => [
        .. from foes in game.Assets.All<EncounterEvent>()
           where foes.AssetName.StartsWith("fights/") && foes.AllEnemies().Any(foe => isMini ? foe.IsMiniBoss : foe.IsBoss)
           from hand in Hands
           select Play(game, foes, seed, hand)];

    private BossFight Play(FightGame game, EncounterEvent foes, int seed, Skill? hand)
    {
        var summons = game.Service<SummonService>();
        summons.SetPlayerSummon(summons.GetAllSummonAbilities().First());
        game.Equip();
        var fight = RestedFight.Prepare(game, foes, seed, Odds);
        var played = new BossFight(foes.AssetName, hand, seed);
        // Has to come after Prepare, as Watch takes the first of the fight's foes for the boss,
        // and before Play, or the opening would go unseen.
        using var watch = played.Watch(game.Service<CombatService>(), fight);
        using var listener = tells ? ToldRuns.Listen(game, fight, $"Seed {seed}, {Skill.NameOf(hand)}", played.Told) : Disposable.Empty;
        fight.Play(IPlayer.Of(game, hand), Longest);
        // Until End is called the record reads as lost after 0 seconds, with no squad.
        played.End(fight);
        return played;
    }
}
