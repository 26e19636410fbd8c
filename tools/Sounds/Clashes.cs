using Engine.Sound.Music;

namespace Sounds;

/// <summary>Finds places where two parts rub: a half step, or octaves more, held together for a while.</summary>
internal static class Clashes
{
    /// <summary>In sixteenths; shorter rubbing is passing by.</summary>
    private const double Shortest = 3;

    private static readonly string[] Names = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"];

    /// <param name="bar">sixteenths of a bar</param>
    public static IEnumerable<string> Find(Score score, double bar)
    {
        var notes = score.Notes.SelectMany(part => part.Value, (part, note) => (Part: part.Key, Note: note)).ToArray();
        for (int i = 0; i < notes.Length; i++)
        {
            for (int k = i + 1; k < notes.Length; k++)
            {
                var (one, other) = (notes[i].Note, notes[k].Note);
                if (notes[i].Part == notes[k].Part || Math.Abs(one.Pitch - other.Pitch) % 12 != 1) continue;
                double start = Math.Max(one.Start, other.Start),
                    together = Math.Min(one.Start + one.Length, other.Start + other.Length) - start;
                if (together < Shortest) continue;
                string parts = $"{notes[i].Part} {Name(one.Pitch)} against {notes[k].Part} {Name(other.Pitch)}";
                yield return $"bar {(int)(start / bar) + 1}, sixteenth {start % bar:0}: {parts}, {together:0} long";
            }
        }
    }

    private static string Name(int pitch) => Names[pitch % 12] + (pitch / 12 - 1);
}
