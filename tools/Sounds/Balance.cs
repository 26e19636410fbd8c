/*
 * Plays the same four notes on the instruments of a book and prints their loudness in one row per
 * instrument, so that uneven ones stand out in the columns.
 */
using Engine.Sound.Measuring;
using Engine.Sound.Music;
using Engine.Sound.Recipes;
using Engine.Sound.Synthesis;

namespace Sounds;

/// <summary>Shows whether instruments and the parts of a piece are evenly loud.</summary>
internal static class Balance
{
    private static readonly string[] Notes = ["D3", "A3", "D4", "A4"];

    public static void PrintInstruments(SoundBook book)
    {
        foreach (var (name, instrument) in book.Instruments)
        {
            foreach (string note in Notes)
            {
                using var sound = Play(instrument, Pitch.Read(note));
                Console.Write($"{Loudness.Of(sound),7:0.0}");
            }
            Console.WriteLine($"  {name}");
        }
    }

    /// <summary>
    /// The caller has to dispose the result; the strokes are disposed here once mixed in.
    /// </summary>
    private static Waveform Play(Instrument instrument, int note)
    {
        var sound = new Waveform(Waveform.Rate * 2);
        // The dice start from the same seed for each note, so chance doesn't differ between calls.
        foreach (var stroke in NoteRenderer.Render(instrument, Pitch.Frequency(note), 0.4, 1, new Dice(1)))
        {
            sound.Add(stroke.Sound.Samples, (int)(stroke.At * Waveform.Rate), 1, stroke.Pan);
            stroke.Sound.Dispose();
        }
        return sound;
    }
}
