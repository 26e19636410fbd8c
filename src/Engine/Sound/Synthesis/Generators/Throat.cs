/*
 * Sings by sending a saw buzz with added breath through four band filters side by side. Fill
 * prepares this source in a buffer of its own, then Resonate runs once for each resonance and adds
 * its share to the output. The vowels must be a text that CanSay accepts, since an empty one or an
 * unknown letter throws in Resonate.
 */
using Engine.Sound.Recipes;
using Engine.Sound.Synthesis.Effects;

namespace Engine.Sound.Synthesis.Generators;

/// <summary>A soft buzz and breath through four resonances that glide from vowel to vowel.</summary>
public sealed class Throat : IGenerator
{
    private static readonly Dictionary<char, float[]> Resonances = new()
    {
        ['a'] = [780, 1180, 2700, 3500],
        ['e'] = [450, 1850, 2550, 3500],
        ['i'] = [300, 2250, 2900, 3600],
        ['o'] = [480, 850, 2600, 3400],
        ['u'] = [330, 700, 2400, 3300],
        ['h'] = [550, 1500, 2500, 3500],
        ['m'] = [260, 950, 2200, 3200],
    };
    /// <summary>
    /// One strength for each column of Resonances; both are read with the same index.
    /// </summary>
    private static readonly float[] Strengths = [1, 0.65f, 0.25f, 0.12f];
    private static readonly Tone Buzz = new(Wave.Saw);

    public static bool CanSay(string vowels) => vowels.Length > 0 && vowels.All(Resonances.ContainsKey);

    public void Fill(Span<float> output, ReadOnlySpan<float> frequency, SoundLayer layer, float strength, Dice dice)
    {
        float[] throat = new float[output.Length];
        Buzz.Fill(throat, frequency, layer, strength, dice);
        var soft = new StateFilter();
        soft.Set(2600, 0.6f);
        for (int i = 0; i < throat.Length; i++)
        {
            soft.Run(throat[i]);
            // Breath joins after the low-pass, so it keeps its highs.
            throat[i] = soft.Low + dice.Both() * layer.Breath;
        }
        for (int resonance = 0; resonance < Strengths.Length; resonance++) Resonate(throat, output, layer, resonance);
    }

    private static void Resonate(float[] throat, Span<float> output, SoundLayer layer, int resonance)
    {
        string vowels = layer.Vowels;
        var filter = new StateFilter();
        for (int i = 0; i < output.Length; i++)
        {
            if ((i & 63) == 0)
            {
                float place = (float)i / output.Length * (vowels.Length - 1);
                // Stays on the last pair at the end; a single vowel becomes both ends of its own
                // glide.
                int index = Math.Min((int)place, Math.Max(0, vowels.Length - 2));
                float from = Resonances[vowels[index]][resonance],
                    to = Resonances[vowels[Math.Min(index + 1, vowels.Length - 1)]][resonance];
                // A vowel is held before and after the glide, which runs from 0.19 to 0.81 of the
                // way. Halfway from a to o the share is 0.5 and the lowest resonance 630 hertz.
                float share = Math.Clamp((place - index) * 1.6f - 0.3f, 0, 1);
                filter.Set((from + (to - from) * share) * layer.Size, 5 + resonance * 2);
            }
            filter.Run(throat[i]);
            output[i] += filter.Band * Strengths[resonance] * 2.2f;
        }
    }
}
