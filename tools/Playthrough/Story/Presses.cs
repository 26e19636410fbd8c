using Talvik.Host;

namespace Playthrough;

/// <summary>
/// Plays the first runs of a journey, and each of them again from the same moment: by auto-play, played well, and without a single press.
/// So it tells fight by fight whether the player was needed.
/// </summary>
internal static class Presses
{
    private static readonly string[] Ways = ["nobody presses", "auto-play", "good play"];

    public static void Compare(Options options)
    {
        for (int seed = options.First; seed < options.First + options.Seeds; seed++) Compare(options, seed);
    }

    private static void Compare(Options options, int seed)
    {
        List<string> saves = [];
        using (var game = Open(options, seed, save: null)) new Journey(game, seed, options.Runs ?? 8) { SettingOut = saves.Add }.Play();
        var runs = WindowlessGame.SideBySide(saves.Count * Ways.Length, options.Jobs, i => Play(options, saves[i / Ways.Length], i % Ways.Length));
        foreach (var (i, run) in runs.Index())
        {
            Console.WriteLine($"journey {seed}, run {i / Ways.Length}, {Ways[i % Ways.Length]}{(run.HasDefeat ? ": DEFEATED" : "")}");
            foreach (var fight in run.Fights) Console.WriteLine($"    {fight}");
        }
    }

    private static (bool HasDefeat, IReadOnlyList<FoughtRoom> Fights) Play(Options options, string save, int way)
    {
        using var game = Open(options, seed: way == 2 ? 1 : 0, save);
        var journey = new Journey(game, way == 2 ? 1 : 0, runs: 1) { OnlyWatches = way == 0 };
        return (journey.Play().Standings[^1].RunsWithDefeat > 0, journey.Fights);
    }

    private static Sitting Open(Options options, int seed, string? save) =>
        new(new WindowlessOptions(Path.GetFullPath(options.Content)) { Seed = seed, Save = save });
}
