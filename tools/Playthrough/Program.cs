/*
 * Turns the command line into Options and hands them to one task: a comparison of presses, the
 * replay of a single seed, or a batch of story or monkey seeds. Both batches go through
 * Seeds.PlayAll and leave a list in Seeds.Folder. A replay or batch exits with 0 if all went well
 * and with 1 otherwise.
 */
using Playthrough;

// The defaults of --seeds, --first and --hours are set in Options and only repeated here, so the
// two have to change together.
const string usage = """
    Plays the real game in memory, only by what a player can see and click, on all cores. Run it where the folder "content" is.
    Playthrough story [--seeds 20] [--first 0]    from an empty user folder to the bus stop, beside the planned journey
      --runs N      stops after so many runs
    Playthrough presses [--seeds 1] [--runs 8]    from the second run on, each again without a press: was the player needed?
    Playthrough monkey [--hours 200] [--first 0]  random clicks, drags, keys, resizes, jumps of the clock and restarts, an hour a seed
      --save FILE   every seed starts from this save; otherwise from new games and from the saves that the story has left
    All take
      --jobs N      at most so many games at once
      --replay      plays only the first seed, and tells every deed
    """;

if (Options.Read(args) is not { } options) return Usage.Print(args, usage);
if (options.Task == Options.Presses)
{
    Presses.Compare(options);
    return 0;
}
// A replay plays one seed for the whole of --hours and draws no save, which is why the command
// printed with a failed monkey seed names both its hours and its save.
if (options.Replay)
{
    string? failure = Seeds.Play(options).Failure;
    Console.WriteLine(failure ?? "All went well.");
    return failure == null ? 0 : 1;
}
return (options.Task == Options.Story ? PlayStory() : PlayMonkey()) ? 0 : 1;

bool PlayStory()
{
    var seeds = Enumerable.Range(options.First, options.Seeds).Select(seed => options with { First = seed }).ToList();
    var outcomes = Seeds.PlayAll(seeds, options.Jobs);
    bool holds = outcomes.TrueForAll(static outcome => outcome.Failure == null);
    ListMetAgain(outcomes);
    // Failed journeys are left out of the comparison, but have already made the result false.
    var arrived = seeds.Zip(outcomes).Where(static journey => journey.Second.Failure == null);
    // The &= does not short-circuit, so each style is compared even after a failure.
    foreach (var style in arrived.GroupBy(static journey => Journey.PlaysWell(journey.First.First), static journey => journey.Second))
        holds &= Reference.Compare([.. style], playsWell: style.Key);
    return holds;
}

void ListMetAgain(List<Outcome> outcomes)
{
    // Adds up over the seeds: met twice in one and three times in another makes 5.
    var sentences = outcomes.SelectMany(static outcome => outcome.MetAgain).GroupBy(static met => met.Key, static met => met.Value)
        .Select(static met => (Text: met.Key, Times: met.Sum())).OrderByDescending(static met => met.Times).ToList();
    Directory.CreateDirectory(Seeds.Folder);
    File.WriteAllLines($"{Seeds.Folder}/met-again.txt", sentences.Select(static met => $"{met.Times,4}  {met.Text}"));
    Console.WriteLine($"{sentences.Count} sentences were met again within five runs; {Seeds.Folder}/met-again.txt names them.");
}

bool PlayMonkey()
{
    // Without saves, one story is played first to leave some. An hour or less can do without,
    // since hour 0 starts a new game anyway.
    if (options.Save == null && options.Hours > 1 && !Directory.Exists(Journey.SavesFolder)
        && Seeds.PlayAll([new Options(Options.Story)], jobs: 1) is [{ Failure: not null }]) return false;
    // Sorted, so that the same seed picks the same save as long as the folder holds the same
    // files.
    string[] saves = Directory.Exists(Journey.SavesFolder) ? [.. Directory.GetFiles(Journey.SavesFolder).Order()] : [];
    // One seed an hour, the last one shorter: 2.5 hours make seeds of 1, 1 and 0.5. Unless --save
    // is given, every fifth starts a new game.
    var seeds = Enumerable.Range(0, (int)Math.Ceiling(options.Hours)).Select(hour => options with
    {
        First = options.First + hour,
        Hours = Math.Min(1, options.Hours - hour),
        Save = options.Save ?? (hour % 5 == 0 || saves.Length == 0 ? null : saves[new Random(options.First + hour).Next(saves.Length)]),
    });
    var outcomes = Seeds.PlayAll([.. seeds], options.Jobs);
    // A failed seed adds nothing, as its outcome carries no controls.
    string[] used = [.. outcomes.SelectMany(static outcome => outcome.Used).Distinct().Order()];
    Directory.CreateDirectory(Seeds.Folder);
    File.WriteAllLines($"{Seeds.Folder}/controls.txt", used);
    Console.WriteLine($"{used.Length} different controls were used; {Seeds.Folder}/controls.txt names them.");
    return outcomes.TrueForAll(static outcome => outcome.Failure == null);
}
