/*
 * Renders the chosen takes of a sound book, measures them and prints a row for each, with a WAV
 * file if a folder is given. The public Print renders and the private one reports on a single
 * take, adding to Faulty and _spectra on the way. Faulty and PrintMostAlike therefore have
 * something to tell only after Print has run, and only about the takes it chose.
 */
using System.Diagnostics;
using Engine.Sound;
using Engine.Sound.Measuring;
using Engine.Sound.Recipes;
using Engine.Sound.Synthesis;

namespace Sounds;

/// <summary>Renders sounds one after another and prints a line of figures for each.</summary>
/// <param name="folder">where their WAV files go, if anywhere</param>
internal sealed class FigureSheet(SoundBook book, string? folder)
{
    private readonly Synthesiser _synthesiser = new(book);
    /// <summary>
    /// Holds effects only, and of each just take number 0, so that variants of one sound aren't
    /// compared with each other.
    /// </summary>
    private readonly List<(string Name, string Group, Spectrum Spectrum)> _spectra = [];

    public int Faulty { get; private set; }

    /// <returns>How many clips were chosen.</returns>
    public int Print(Func<Take, bool> chosen, bool withParts)
    {
        _synthesiser.Render(_synthesiser.Takes[0]).Dispose(); // the first sound pays for the program's start
        // Set after the first render, whose parts would otherwise be printed too.
        if (withParts) _synthesiser.PartReady = (part, sound) => Console.WriteLine($"  {part,-12} {Loudness.Of(sound),6:0.0}");
        Console.WriteLine(
            $"{"sound",-26} {"s",6} {"LUFS",6} {"peak",5} {"attack",6} {"centre",6} {"2.5-5k",6} {"offset",7} {"seam",5} {"ms",5}  faults");
        int count = 0;
        double milliseconds = 0;
        foreach (var take in _synthesiser.Takes.Where(chosen))
        {
            var watch = Stopwatch.StartNew();
            using var sound = _synthesiser.Render(take);
            // The row gets the time of rendering alone. The watch runs on, so the total below also
            // includes measuring, printing and writing.
            Print(take, sound, watch.Elapsed.TotalMilliseconds);
            milliseconds += watch.Elapsed.TotalMilliseconds;
            count++;
            // Clashes counts in sixteenths, four to a beat: a piece with 4 beats has bars of 16.
            if (withParts && book.Pieces.TryGetValue(take.Sound, out var piece))
                foreach (string clash in Clashes.Find(piece.Score, piece.Beats * 4)) Console.WriteLine($"  {clash}");
        }
        Console.WriteLine($"{count} clips, {Faulty} with faults, {milliseconds / 1000:0.0} s");
        return count;
    }

    public void PrintMostAlike()
    {
        foreach (var (name, group, spectrum) in _spectra)
        {
            // Likeness is sought within the group only, and need not be mutual: the nearest of A
            // may be B while that of B is C.
            var nearest = _spectra.Where(other => other.Name != name && other.Group == group)
                .MaxBy(other => other.Spectrum.Likeness(spectrum));
            if (nearest.Name != null) Console.WriteLine($"{name,-26} {nearest.Name,-26} {nearest.Spectrum.Likeness(spectrum):0.00}");
        }
    }

    private void Print(Take take, Waveform sound, double milliseconds)
    {
        var report = new SoundReport(sound, take.Loops);
        string faults = report.Faults(take.Loudness);
        if (faults.Length > 0) Faulty++;
        if (take.Number == 0 && book.Effects.TryGetValue(take.Sound, out var recipe))
            _spectra.Add((take.Sound, recipe.Group, report.Spectrum));
        Console.Write($"{take.Name,-26} {report.Seconds,6:0.00} {report.Loudness,6:0.0} {report.Peak,5:0.0} {report.Attack,6:0} ");
        Console.Write(
            $"{report.Spectrum.Centre(),6:0} {report.Harsh,6:0%} {report.Offset,7:0.0000} {(take.Loops ? report.Seam : 0),5:0.00} ");
        Console.WriteLine($"{milliseconds,5:0}  {faults}");
        if (folder == null) return;
        // A slash in the name would lead into a subfolder, so "a/b" becomes "a-b.wav".
        using var file = new WavWriter(Path.Combine(folder, take.Name.Replace('/', '-') + ".wav"), take.Channels);
        file.Write(Samples.Of(sound, take.Channels).Values.Span);
    }
}
