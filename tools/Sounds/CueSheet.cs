/*
 * Reads the cue list that belongs to a recording and joins it with the sound book, which knows the
 * loudness of effects and which groups are background. The list is read once, on construction, and
 * the methods only filter it. Print sums up the effects by group and by sound, while Describe,
 * Missed and ChangesBackgroundAt answer questions about moments of the recording.
 */
using Engine.Sound.Mixing;
using Engine.Sound.Recipes;

namespace Sounds;

/// <summary>Tells from the list of sounds in a recording how the groups are balanced, and what is heard most often.</summary>
internal sealed class CueSheet(string recording, SoundBook book)
{
    private readonly Cue[] _cues = [.. File.ReadLines(Recording.CueFile(recording)).Select(Cue.Read)];

    /// <summary>
    /// Sounds without an effect recipe are left out, so Print can look up book.Effects by a cue's
    /// sound without checking.
    /// </summary>
    private IEnumerable<Cue> Effects => _cues.Where(cue => !IsBackground(cue) && book.Effects.ContainsKey(cue.Sound));

    public void Print()
    {
        Console.WriteLine("\ngroup       begun  too far  crowded out  LUFS as heard: low, median, high");
        foreach (var group in Effects.GroupBy(static cue => cue.Group).OrderBy(static group => group.Key))
        {
            // Loudness as heard is that of the recipe plus the level of the cue. At relies on the
            // ascending order.
            double[] levels = [.. group.Where(IsHeard).Select(cue => book.Effects[cue.Sound].Loudness + cue.Level).Order()];
            int tooFar = group.Count(static cue => cue.Fate == Recording.Fate.TooFar);
            int crowdedOut = group.Count(static cue => cue.Fate == Recording.Fate.CrowdedOut);
            Console.WriteLine(
                $"{group.Key,-10} {group.Count(),6} {tooFar,8} {crowdedOut,12}  {At(0.1),6:0.0} {At(0.5),6:0.0} {At(0.9),6:0.0}");

            // Shares must stay below 1 to keep the index in range. With 7 levels, 0.1, 0.5 and 0.9
            // pick the indices 0, 3 and 6; a group of which nothing was heard shows NaN.
            double At(double share) => levels.Length == 0 ? double.NaN : levels[(int)(share * levels.Length)];
        }

        Console.WriteLine("\nsound                heard  most in 10 s  takes");
        foreach (var sound in Effects.Where(IsHeard).GroupBy(static cue => cue.Sound)
            .OrderByDescending(static sound => sound.Count()).Take(15))
        {
            // Opens a window of 10 s at each cue of the sound and keeps the fullest. Cues at 1, 5
            // and 12 s give 2.
            int densest = sound.Max(first => sound.Count(cue => cue.Second >= first.Second && cue.Second < first.Second + 10));
            Console.WriteLine($"{sound.Key,-20} {sound.Count(),5} {densest,13} {book.Effects[sound.Key].Takes,6}");
        }
    }

    /// <summary>The music and ambience that begin in a stretch, and its three most frequent effects.</summary>
    public string Describe(int from, int seconds)
    {
        // The end is exclusive, so a cue on the border of two adjoining stretches is told only in
        // the later one.
        var cues = _cues.Where(cue => cue.Second >= from && cue.Second < from + seconds && IsHeard(cue)).ToLookup(IsBackground);
        var frequent = cues[false].CountBy(static cue => cue.Sound).OrderByDescending(static sound => sound.Value).Take(3);
        return string.Join(' ', [.. cues[true].Select(static cue => $"[{cue.Sound}]"), .. frequent.Select(static sound => sound.Key)]);
    }

    /// <summary>Effects that were asked for before they were made, and music that had to be waited for longer than half a second.</summary>
    public IEnumerable<string> Missed() => _cues
        .Where(cue => cue.Fate == Recording.Fate.NotReady && !(IsBackground(cue) && BeginsSoonAfter(cue)))
        .Select(static cue => $"{cue.Sound} at {cue.Second:0.0} s");

    /// <summary>
    /// Counts background cues of whatever fate, up to 0.03 s before or after the moment.
    /// </summary>
    public bool ChangesBackgroundAt(double second) => _cues.Any(cue => IsBackground(cue) && Math.Abs(cue.Second - second) < 0.03);

    private static bool IsHeard(Cue cue) => cue.Fate == Recording.Fate.Heard;

    private bool IsBackground(Cue cue) => book.Groups[cue.Group].Patient;

    /// <summary>
    /// Music asked for at 10.0 s and begun at 10.4 s is forgiven; begun at 10.6 s, it counts as
    /// missed.
    /// </summary>
    private bool BeginsSoonAfter(Cue asked) =>
        _cues.Any(cue => cue.Sound == asked.Sound && cue.Fate != Recording.Fate.NotReady && cue.Second - asked.Second is >= 0 and <= 0.5);

    private sealed record Cue(double Second, string Sound, string Group, double Level, Recording.Fate Fate)
    {
        /// <summary>
        /// A line must have exactly five parts between single spaces; a sound name with a space in
        /// it would be refused.
        /// </summary>
        public static Cue Read(string line) => line.Split(' ') is [var second, var sound, var group, var level, var fate]
            ? new Cue(double.Parse(second), sound, group, double.Parse(level), Enum.Parse<Recording.Fate>(fate))
            : throw new InvalidDataException($"'{line}' is not a cue.");
    }
}
