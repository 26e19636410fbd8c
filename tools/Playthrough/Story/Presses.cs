using Talvik.Host;

namespace Playthrough;

/// <summary>
/// Plays the first runs of a journey, and each but the very first again from the same moment: by auto-play, played well, and without a
/// single press. So it tells fight by fight whether the player was needed.
/// </summary>
internal static class Presses
{
    private static readonly Way[] Ways = [new("nobody presses", Seed: 0, OnlyWatches: true), new("auto-play", Seed: 0), new("good play", Seed: 1)];

    public static void Compare(Options options)
    {
        for (int seed = options.First; seed < options.First + options.Seeds; seed++) Compare(options, seed);
    }

    private static void Compare(Options options, int seed)
    {
        List<(int Run, string Save)> starts = [];
        using (var game = Open(options, seed, save: null))
            new Journey(game, seed, options.Runs ?? 8) { SettingOut = (run, save) => starts.Add((run, save)) }.Play();
        var tries = starts.SelectMany(static _ => Ways, static (start, way) => (start.Run, start.Save, Way: way)).ToArray();
        var played = WindowlessGame.SideBySide(tries.Length, options.Jobs, i => Play(options, tries[i].Save, tries[i].Way));
        foreach (var ((run, _, way), (hasDefeat, fights)) in tries.Zip(played))
        {
            Console.WriteLine($"journey {seed}, run {run}, {way.Name}{(hasDefeat ? ": DEFEATED" : "")}");
            foreach (var fight in fights) Console.WriteLine($"    {fight}");
        }
    }

    private static (bool HasDefeat, IReadOnlyList<FoughtRoom> Fights) Play(Options options, string save, Way way)
    {
        using var game = Open(options, way.Seed, save);
        var journey = new Journey(game, way.Seed, runs: 1) { OnlyWatches = way.OnlyWatches };
        return (journey.Play().Standings[^1].RunsWithDefeat > 0, journey.Fights);
    }

    private static Sitting Open(Options options, int seed, string? save) =>
        new(new WindowlessOptions(Path.GetFullPath(options.Content)) { Seed = seed, Save = save });

    /// <param name="Seed">Decides whether the run is played well.</param>
    private sealed record Way(string Name, int Seed, bool OnlyWatches = false);
}
