/*
 * Compares how close fights get for players of differing skill. Report plays each hand with the
 * same seeds, several games at once, then prints one row for each place in the order of fights. In
 * Play a Pupil without cards moves the game along while a Newcomer presses the buttons and notes
 * the fights; between runs the heroes get their levels and the squad is filled up.
 */
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Roster;
using Talvik.Squad;

namespace Lessons;

/// <summary>
/// Plays the first three runs by hands that answer all that foes ask for, some of it, or nothing, and by one that presses whatever is ready.
/// Tells how close each fight was.
/// </summary>
internal static class Evening
{
    /// <summary>
    /// Answers is the chance that a great blow is answered, drawn once for each blow. At 0 the
    /// Newcomer presses nothing but still notes its fights.
    /// </summary>
    private static readonly (float Answers, bool IsGreedy)[] Hands = [(1, false), (1, true), (0.67f, false), (0.5f, false), (0, false)];

    /// <summary>The levels that each run pays for.</summary>
    private static readonly string[][] Levels =
        [["bruna", "pim", "odell", "bruna", "pim", "bruna"], ["odell", "kez", "rook", "bruna", "pim", "odell"]];

    public static void Report(string content, int games)
    {
        // With 4 games a hand, i = 9 gives hand 9 / 4 = 2 and seed 1 + 9 % 4 = 2. Chunk below
        // needs the results in the order of i.
        var runs = WindowlessGame.SideBySide(games * Hands.Length, Environment.ProcessorCount,
            i => Play(content, Hands[i / games], seed: 1 + i % games));
        foreach (var (hand, played) in Hands.Zip(runs.Chunk(games)))
        {
            string spends = hand.IsGreedy ? ", and keeps no mana for it" : "";
            Console.WriteLine($"\nanswers {hand.Answers:P0}{spends}: lowest health of anybody (worst, median, best), "
                + "who had fallen at the end, potions, lost fights, seconds without a word");
            // Games may differ in their number of fights, so a row holds only those that got that
            // far. Tell needs them sorted by lowest health to find worst, median and best.
            for (int i = 0; played.Any(fights => fights.Count > i); i++)
                Tell(i + 1, [.. played.Where(fights => fights.Count > i).Select(fights => fights[i]).OrderBy(static fight => fight.Lowest)]);
        }
    }

    private static void Tell(int place, FoughtFight[] same) =>
        Console.WriteLine($"  {place} {same[0].Foe,-18} {same.Average(static fight => fight.Seconds),3:0} s "
            + $"{same[0].Lowest,5:P0} {same[same.Length / 2].Lowest,5:P0} {same[^1].Lowest,5:P0}  {same.Average(static fight => fight.Fallen):0.0}  "
            + $"{same.Average(static fight => fight.Potions):0.0}  {same.Count(static fight => fight.IsLost)} of {same.Length}  {same.Average(static fight => fight.Quiet):0.0} {same.Max(static fight => fight.Quiet):0.0}");

    private static List<FoughtFight> Play(string content, (float Answers, bool IsGreedy) hand, int seed)
    {
        using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = seed, Lessons = true });
        game.BootUp();
        var pupil = new Pupil(game) { UsesCards = false };
        var newcomer = new Newcomer(game, hand.Answers, seed, hand.IsGreedy);
        PlayUntil(() => pupil.HasLearnt("nine-missing"));
        OpenFirstLocker(game);
        foreach (string[] heroes in Levels)
        {
            // Each mention is one level: the first row raises bruna by three, pim by two and odell
            // by one.
            foreach (string hero in heroes) game.Service<CharacterService>().LevelUpCharacter(game.Asset<CharacterConfig>($"characters/{hero}"));
            var squad = game.Service<SquadService>();
            foreach (var friend in game.Service<CharacterService>().UnlockedCharacters.Except(squad.CurrentSquadCharacters).ToArray())
                squad.TakeAlong(friend, leaves: null);
            Curriculum.EnterFirstRealm(game);
            // Without this wait the next could end at once, while the squad is still in the hub.
            PlayUntil(() => game.Place.Name != "scenes/hub");
            PlayUntil(() => game.Place.Name == "scenes/hub");
        }
        return newcomer.Fights;

        // The newcomer acts before each check, so its fights are noted during the opening lessons
        // too.
        void PlayUntil(Func<bool> happened) => pupil.PlayUntil(() =>
        {
            newcomer.Act();
            return happened();
        });
    }

    /// <summary>What it always holds: players have seen its sign before they leave for their first run.</summary>
    private static void OpenFirstLocker(WindowlessGame game)
    {
        var (roster, bruna) = (game.Service<CharacterService>(), game.Asset<CharacterConfig>("characters/bruna"));
        // Once unlocked, kez is among those whom Play takes along before the next run.
        roster.FreeUnlockCharacter(game.Asset<CharacterConfig>("characters/kez"));
        roster.AddTokens(bruna, 10, updateSave: true);
        roster.RankUpCharacter(bruna);
        game.Service<InventoryService>().AddItem(new(game.Asset<InventoryItemDefinition>("items/coin"), 200), updateSave: true);
    }
}
