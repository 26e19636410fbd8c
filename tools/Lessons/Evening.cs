using Talvik.Host;
using Talvik.Roster;

namespace Lessons;

/// <summary>Plays the first runs by hands that answer all of what foes ask for, some of it, or nothing, and tells how close each fight was.</summary>
internal static class Evening
{
    private static readonly float[] Hands = [1, 0.67f, 0.5f];

    public static void Report(string content, int games)
    {
        var fights = WindowlessGame.SideBySide(games * Hands.Length, Environment.ProcessorCount, i => Play(content, Hands[i / games], 1 + i % games));
        for (int hand = 0; hand < Hands.Length; hand++)
        {
            var played = fights[(hand * games)..((hand + 1) * games)];
            Console.WriteLine($"\nanswers {Hands[hand]:P0}");
            for (int i = 0; played.Where(run => run.Count > i).Select(run => run[i]).ToList() is [_, ..] same; i++)
            {
                var lows = same.Select(static fight => fight.Lowest).Order().ToArray();
                Console.WriteLine($"  {i + 1} x{same.Count,-2} {same.Average(static f => f.Seconds),4:0} s, lowest {lows[0],4:P0} {lows[lows.Length / 2],4:P0} {lows[^1],4:P0}, "
                    + $"fallen {same.Average(static f => f.Fallen):0.0}, asked {same.Average(static f => f.Asked):0.0}, potions {same.Average(static f => f.Potions):0.0}  {string.Join(", ", same.SelectMany(static f => f.Harm).GroupBy(static h => h.Key).Select(h => $"{h.Key} {h.Sum(static x => x.Value) / same.Count:0.00}"))}");
            }
        }
    }

    private static List<FoughtFight> Play(string content, float answers, int seed)
    {
        using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = seed, Lessons = true });
        game.BootUp();
        var pupil = new Pupil(game) { UsesCards = false };
        var newcomer = new Newcomer(game, answers, seed);
        newcomer.Listen();
        bool Act(Func<bool> isOver)
        {
            newcomer.Act();
            return isOver();
        }
        pupil.PlayUntil(() => Act(() => pupil.HasLearnt("nine-missing")));
        var heroes = game.Service<CharacterService>();
        foreach (string hero in new[] { "bruna", "pim", "odell", "bruna", "pim", "odell" })
            heroes.LevelUpCharacter(game.Asset<CharacterConfig>($"characters/{hero}"));
        if (Environment.GetEnvironmentVariable("ONE") != null) return newcomer.Fights;
        Curriculum.Enter(game);
        pupil.PlayUntil(() => Act(() => game.Place.Name != "scenes/hub"));
        pupil.PlayUntil(() => Act(() => game.Place.Name == "scenes/hub"));
        return newcomer.Fights;
    }
}
