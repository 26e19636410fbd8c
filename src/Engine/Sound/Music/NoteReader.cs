/*
 * Turns the text of one part into notes whose start counts in sixteenths from the section's
 * beginning. Read chooses the notation by the first sign: a lone ~ holds each chord, # begins a
 * grid, and other text is written notes. All three add to the same list, which Read hands out and
 * doesn't empty, so a reader is good for one text. The chords must be in order and at least one,
 * and each needs its voices in the dictionary. Mistakes in the text end in a FormatException.
 */
using System.Globalization;

namespace Engine.Sound.Music;

/// <summary>Reads the text of one part in one section: written notes, a grid that follows the chords, or held chords.</summary>
/// <param name="bar">Sixteenths of a bar.</param>
/// <param name="around">Note near which the bass lies.</param>
/// <param name="laid">The voices of every chord.</param>
public sealed class NoteReader(List<ChordSpan> chords, double bar, int around, Dictionary<ChordSpan, int[]> laid)
{
    /// <summary>
    /// In sixteenths. Bars divided by three give fractions, whose sums don't meet the bar lines
    /// exactly.
    /// </summary>
    private const double Tolerance = 0.01;

    private readonly List<PlayedNote> _notes = [];
    private readonly double _length = chords[^1].End;

    public List<PlayedNote> Read(string text)
    {
        text = text.Trim();
        if (text == "~") HoldChords();
        else if (text.StartsWith('#')) ReadGrid(text[1..].Split(' ', StringSplitOptions.RemoveEmptyEntries));
        else if (text.Length > 0) ReadNotes(text.Split('|'));
        return _notes;
    }

    private void HoldChords()
    {
        foreach (var span in chords) Sound(span.Start, span.Length, 0.8f, laid[span]);
    }

    /// <summary>"C5:4 D5 -:2 E5!+G5! ~:6": a length in sixteenths stays until the next; - rests, ~ holds on, ! is loud, ? soft.</summary>
    private void ReadNotes(string[] bars)
    {
        // Holds across bar lines too, until a word brings its own length.
        double length = 4;
        var faults = new List<string>();
        for (int i = 0; i < bars.Length; i++)
        {
            // Each bar starts at its own line whatever the bars before add up to, so one wrong
            // length isn't reported again for later bars.
            double at = i * bar;
            foreach (string word in bars[i].Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                string[] halves = word.Split(':');
                if (halves.Length > 1 && !double.TryParse(halves[1], CultureInfo.InvariantCulture, out length))
                    throw new FormatException($"'{word}' has no length after its colon.");
                ReadNote(halves[0], at, length);
                at += length;
            }
            // With a bar of 16, "C5:4 D5 -:2 E5" adds up to 4 + 4 + 2 + 2 = 12 and is a fault.
            if (Math.Abs(at - (i + 1) * bar) > Tolerance) faults.Add($"bar {i + 1} is {at - i * bar} sixteenths long:{bars[i]}");
        }
        // Fewer bars are allowed; the rest of the section stays silent.
        if (bars.Length * bar > _length + Tolerance) faults.Add($"{bars.Length} bars are more than the section has");
        if (faults.Count > 0) throw new FormatException(string.Join("; ", faults));
    }

    private void ReadNote(string text, double at, double length)
    {
        if (text == "-") return;
        if (text == "~")
        {
            if (_notes.Count == 0) throw new FormatException("There is no note yet to hold on.");
            // The list covers the whole section, so a hold at the start of a bar can prolong a
            // note from the bar before.
            _notes[^1] = _notes[^1] with { Length = _notes[^1].Length + length };
            return;
        }
        foreach (string note in text.Split('+'))
        {
            // Each note of a "+" group has its own sign. These strengths stay as written, since
            // only Sound softens by the beat.
            float strength = note.EndsWith('!') ? 1f : note.EndsWith('?') ? 0.55f : 0.8f;
            _notes.Add(new PlayedNote(at, length, Pitch.Read(note.TrimEnd('!', '?')), strength));
        }
    }

    /// <summary>A row of signs for each bar, repeated to the section's end.</summary>
    private void ReadGrid(string[] bars)
    {
        if (bars.Length == 0) throw new FormatException("The grid is empty.");
        for (int i = 0; i * bar < _length - Tolerance; i++)
        {
            string grid = bars[i % bars.Length];
            // The number of signs sets the step: in a bar of 16 sixteenths, 16 signs last 1 each,
            // 8 last 2 and 12 last 1.33.
            double step = bar / grid.Length;
            for (int k = 0; k < grid.Length; k++)
            {
                // An underscore is counted with the sign before it: "x__." in a bar of 16 strikes
                // once for 12 sixteenths. At the start of a bar it is silent, as the count doesn't
                // cross bars.
                if (grid[k] is '.' or '_') continue;
                int end = k + 1;
                while (end < grid.Length && grid[end] == '_') end++;
                double at = i * bar + k * step;
                // The tolerance gives a strike on a chord change to the new chord even if rounding
                // puts it slightly early. A strike held past a change keeps its first chord.
                Strike(grid[k], at, (end - k) * step, chords.FindIndex(span => at < span.End - Tolerance));
            }
        }
    }

    private void Strike(char sign, double at, double length, int index)
    {
        int[] voices = laid[chords[index]];
        var chord = chords[index].Chord;
        int bass = Chord.Near(chord.Bass, around);
        switch (sign)
        {
            case 'x': Sound(at, length, 0.78f, voices); break;
            case 'X': Sound(at, length, 1f, voices); break;
            case 'o': Sound(at, length, 0.5f, voices); break;
            case 'r': Sound(at, length, 0.85f, bass); break;
            case 'R': Sound(at, length, 0.8f, bass + 12); break;
            // The fifth is sought around bass + 3, so that it tends to lie above: for C with its
            // bass at 36 it is 43.
            case 'f': Sound(at, length, 0.75f, Chord.Near(chord.Root + 7, bass + 3)); break;
            case 't': Sound(at, length, 0.75f, Chord.Near(chord.Root + (chord.Steps.Contains(3) ? 3 : 4), bass + 4)); break;
            // The last chord leads back to the section's first.
            case 'n': Sound(at, length, 0.72f, StepTowards(chords[(index + 1) % chords.Count].Chord, chord, bass)); break;
            case >= '1' and <= '8':
                int voice = sign - '1';
                // Digits count voices from the lowest and go on an octave higher: with 55, 60, 64
                // a '5' is the second voice plus 12, so 72.
                Sound(at, length, 0.78f, voices[voice % voices.Length] + 12 * (voice / voices.Length));
                break;
            default: throw new FormatException($"'{sign}' means nothing in a grid.");
        }
    }

    /// <summary>A bass note beside the next chord's, from the side on which the bass is, that doesn't rub with the present chord.</summary>
    private int StepTowards(Chord next, Chord present, int bass)
    {
        int goal = Chord.Near(next.Bass, around), side = goal >= bass ? -1 : 1;
        // Half step before whole step, on the bass's side first. From C at 36 to F at 41 it tries
        // 40, which C major bears. If none fits, the whole step on the near side is taken.
        int[] steps = [side, 2 * side, -side, -2 * side];
        return goal + steps.FirstOrDefault(step => present.Bears(goal + step), 2 * side);
    }

    /// <summary>Notes between the beats are a little softer.</summary>
    private void Sound(double at, double length, float strength, params int[] pitches)
    {
        // A beat is four sixteenths. Its start and its middle keep their strength; a strike at 5
        // drops from 0.78 to about 0.73.
        double beat = at % 4;
        if (beat > Tolerance && Math.Abs(beat - 2) > Tolerance) strength *= 0.93f;
        foreach (int pitch in pitches) _notes.Add(new PlayedNote(at, length, pitch, strength));
    }
}
