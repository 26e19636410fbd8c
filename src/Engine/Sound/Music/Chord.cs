/*
 * Turns chord symbols into tones and lays these out as notes. Read splits a symbol into root, kind
 * and bass; Lay tries layouts of the steps and keeps the cheapest, while Near and Bears help to
 * place single notes around a chord. Roots and basses have no octave, and since Cb reads as -1 and
 * B# as 12, differences are reduced modulo 12 before use.
 */
namespace Engine.Sound.Music;

/// <summary>A chord by its symbol, such as "Dm7", "Bbmaj9" or "C/E": its tones as steps above the root, and its bass.</summary>
public sealed record Chord(int Root, int Bass, int[] Steps)
{
    /// <summary>
    /// A kind may lack its root or fifth: maj7 has no 0, and 13 has neither 0 nor 7. Each needs at
    /// least two steps, because Lay compares the two lowest voices.
    /// </summary>
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["dim"] = [0, 3, 6],
        ["aug"] = [0, 4, 8],
        ["5"] = [0, 7],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 10, 7],
        ["maj7"] = [4, 7, 11],
        ["m7"] = [0, 3, 10, 7],
        ["mmaj7"] = [0, 3, 11, 7],
        ["dim7"] = [0, 3, 6, 9],
        ["m7b5"] = [0, 3, 6, 10],
        ["sus4"] = [0, 5, 7],
        ["sus2"] = [0, 2, 7],
        ["7sus4"] = [0, 5, 10, 7],
        ["add9"] = [2, 4, 7, 0],
        ["madd9"] = [2, 3, 7, 0],
        ["9"] = [2, 4, 10, 7],
        ["maj9"] = [2, 4, 11, 7],
        ["m9"] = [2, 3, 10, 7],
        ["69"] = [2, 4, 9, 7],
        ["13"] = [4, 10, 9, 2],
        ["7b9"] = [1, 4, 10, 7],
        ["9sus4"] = [2, 5, 10, 7],
        ["7b13"] = [4, 10, 8, 0],
        ["maj7#11"] = [4, 6, 11, 7],
    };

    public static Chord Read(string symbol)
    {
        string[] halves = symbol.Split('/');
        int place = 0;
        int root = Pitch.ReadTone(halves[0], ref place), bass = root;
        // What ReadTone leaves over is the kind: "Bbmaj9" gives root 10 and "maj9".
        if (!Kinds.TryGetValue(halves[0][place..], out int[]? steps)) throw new FormatException($"'{symbol}' is no chord.");
        if (halves.Length > 1)
        {
            place = 0;
            bass = Pitch.ReadTone(halves[1], ref place);
        }
        return new Chord(root, bass, steps);
    }

    /// <summary>The tone nearest to a note.</summary>
    public static int Near(int tone, int around)
    {
        // The remainder keeps the sign of a negative difference, hence the second one. Tone 7
        // around 48 is 7 steps up, more than 6, so it becomes 43; a distance of just 6 goes up.
        int distance = ((tone - around) % 12 + 12) % 12;
        return around + (distance > 6 ? distance - 12 : distance);
    }

    /// <summary>Whether a passing note lies no half step beside any tone of the chord.</summary>
    public bool Bears(int note)
    {
        // Root and fifth count even where the steps leave them out, unless a 6 or 8 takes the
        // fifth's place. Over a C major triad D passes, but F fails, a half step above E.
        int[] tones = Steps.Contains(6) || Steps.Contains(8) ? [0, .. Steps] : [0, 7, .. Steps];
        return tones.All(tone => ((note - Root - tone) % 12 + 12) % 12 is not (1 or 11));
    }

    /// <summary>Lays the chord out so that its voices move as little as possible from those before.</summary>
    public int[] Lay(int[]? before, int around)
    {
        int[] best = [];
        double least = double.MaxValue;
        // Each step in turn is the lowest voice, in two octaves, close and open: 12 layouts for a
        // triad. C around 60 with nothing before becomes 55, 60, 64, at a cost of 0.67.
        int lowest = around - 10, count = Steps.Length;
        for (int first = 0; first < count; first++)
        {
            for (int octave = 0; octave < 2; octave++)
            {
                for (int open = 0; open < 2; open++)
                {
                    int[] voices = new int[count];
                    int at = lowest + (((Root + Steps[first] - lowest) % 12 + 12) % 12) + 12 * octave;
                    for (int i = 0; i < count; i++) voices[i] = at + ((Root + Steps[i] - at) % 12 + 12) % 12;
                    Array.Sort(voices);
                    if (open == 1 && count > 2) voices[1] += 12; // an open layout: the second voice goes on top
                    Array.Sort(voices);
                    // Without a chord before, only the centre can guide the choice, so it weighs
                    // more.
                    double cost = Math.Abs(voices.Average() - around) * (before == null ? 2 : 0.7) + open * 1.5;
                    // Narrow intervals cost extra when they lie low, and half steps between
                    // neighbours cost more still at any height.
                    if (voices[1] - voices[0] < 3 && voices[0] < 57) cost += 4;
                    for (int i = 1; i < count; i++) if (voices[i] - voices[i - 1] == 1) cost += 9;
                    // Voices are compared in order from the lowest; surplus ones are measured
                    // against the last voice before.
                    if (before != null)
                        for (int i = 0; i < count; i++) cost += Math.Abs(voices[i] - before[Math.Min(i, before.Length - 1)]);
                    if (cost >= least) continue;
                    least = cost;
                    best = voices;
                }
            }
        }
        return best;
    }
}
