using Engine.Sound.Music;
using Engine.Sound.Recipes;

namespace Engine.Sound.Synthesis;

/// <summary>
/// How people play what is written: a phrase swells towards its middle and its high notes, beats weigh more than what lies between them,
/// and all players together hurry and linger a little.
/// </summary>
internal static class Expression
{
    /// <summary>Sixteenths. A longer rest or a longer note ends a phrase.</summary>
    private const double Rest = 2, Landing = 8, LongestPhrase = 64;

    /// <summary>Sixteenths before the last chord, and the seconds by which it comes late.</summary>
    private const double Slowing = 24, LastWait = 0.35;

    /// <summary>Seconds that all are ahead or behind: a little in each phrase, and a little over several.</summary>
    public static double Breath(double at)
    {
        double phrase = 2 * Math.PI * at / LongestPhrase;
        return 0.013 * Math.Sin(phrase) + 0.009 * Math.Sin(phrase / 4 + 1);
    }

    /// <summary>Seconds by which all slow down on their way to the last chord.</summary>
    public static double Linger(Score score, double at)
    {
        double way = Math.Clamp(1 - (score.Ending - at) / Slowing, 0, 1);
        return score.Ending > 0 ? LastWait * way * way : 0;
    }

    /// <summary>Decibels for each note of a part.</summary>
    public static float[] Swells(Piece piece, List<PlayedNote> notes, bool drum)
    {
        float[] decibels = new float[notes.Count];
        for (int first = 0; first < notes.Count;)
        {
            int end = first + 1;
            double from = notes[first].Start;
            while (end < notes.Count && !IsBreak(notes[end - 1], notes[end]) && notes[end].Start - from < LongestPhrase) end++;
            double length = Math.Max(4, notes[end - 1].Start - from), middle = 0;
            for (int i = first; i < end; i++) middle += (double)notes[i].Pitch / (end - first);
            for (int i = first; i < end; i++)
            {
                double place = Math.Clamp((notes[i].Start - from) / length, 0, 1);
                double arc = drum ? 2.5 * place - 1.25 : 4 * Math.Sin(Math.PI * Math.Pow(place, 0.8)) - 2.5;
                double height = drum ? 0 : Math.Clamp(0.3 * (notes[i].Pitch - middle), -2, 2.5);
                decibels[i] = (float)(arc + height) + Weight(notes[i].Start % (piece.Beats * 4));
            }
            first = end;
        }

        // A part as a whole stays as loud as it was mixed.
        if (decibels.Length == 0) return decibels;
        float mean = 10 * MathF.Log10(decibels.Average(static value => MathF.Pow(10, value / 10)));
        for (int i = 0; i < decibels.Length; i++) decibels[i] -= mean;
        return decibels;
    }

    private static bool IsBreak(PlayedNote one, PlayedNote next) =>
        next.Start - one.Start - one.Length >= Rest || (one.Length >= Landing && next.Start > one.Start);

    private static float Weight(double place) => place < 0.01 ? 1.5f : place % 4 < 0.01 ? 0.3f : place % 2 < 0.01 ? -1.2f : -2.5f;
}
