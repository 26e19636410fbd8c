/*
 * Builds a struck sound by adding one decaying sine for each ratio of the material, then a few
 * milliseconds of filtered noise. Fill works out the size and decay of a partial and Turn adds it
 * to the buffer; Knock comes last. All chance comes from the caller's dice, so the number and
 * order of draws are part of the sound.
 */
using Engine.Sound.Recipes;

namespace Engine.Sound.Synthesis.Generators;

/// <summary>A struck body: its partials as turning pointers that shrink, and the knock of the stick.</summary>
public sealed class Body(BodyMaterial material) : IGenerator
{
    public float Ring(SoundLayer layer) => layer.Ring > 0 ? layer.Ring : material.Ring;

    public void Fill(Span<float> output, ReadOnlySpan<float> frequency, SoundLayer layer, float strength, Dice dice)
    {
        float hard = Math.Clamp(layer.Hard * (0.5f + 0.5f * strength), 0, 1);
        float total = 0;
        foreach (float part in material.Strengths) total += part * part;
        float gain = 1 / MathF.Sqrt(total);
        for (int partial = 0; partial < material.Ratios.Length; partial++)
        {
            float ratio = material.Ratios[partial];
            if (ratio % 1 != 0) ratio *= 1 + dice.Both() * 0.006f; // the partials that carry the pitch stay in tune
            // Hardness 0.5 changes nothing; at 1 a ratio of 2 grows by 2^1.2, about 2.3, and at 0
            // it shrinks to 0.44.
            float tilt = MathF.Pow(Math.Max(1, ratio), (hard - 0.5f) * 2.4f);
            float size = gain * material.Strengths[partial] * tilt * (1 + dice.Both() * 0.15f);
            float decay = Ring(layer) / MathF.Pow(Math.Max(0.5f, ratio), material.Damping);
            Turn(output, frequency, ratio, size, decay);
        }
        Knock(output, hard, dice);
    }

    private static void Turn(Span<float> output, ReadOnlySpan<float> frequency, float ratio, float size, float decay)
    {
        float real = size, imaginary = 0, cosine = 0, sine = 0;
        // The pointer loses a factor of 1000, or 60 decibels, in decay seconds.
        float shrink = MathF.Pow(10, -3f / (decay * Waveform.Rate));
        for (int i = 0; i < output.Length; i++)
        {
            if ((i & 63) == 0)
            {
                float hertz = frequency[i] * ratio;
                // Leaving here ends the partial for good, even if the frequency falls again later.
                if (hertz > 18000 || real * real + imaginary * imaginary < 1e-9f) return;
                (sine, cosine) = MathF.SinCos(MathF.Tau * hertz / Waveform.Rate);
                sine *= shrink;
                cosine *= shrink;
            }
            // The imaginary part starts at 0, so the partial begins without a click.
            output[i] += imaginary;
            float next = real * cosine - imaginary * sine;
            imaginary = real * sine + imaginary * cosine;
            real = next;
        }
    }

    private void Knock(Span<float> output, float hard, Dice dice)
    {
        float level = material.Knock * hard * 1.6f;
        // From 3 milliseconds at hardness 1 up to 9 near 0.
        int length = Math.Min(output.Length, (int)(Waveform.Rate * (0.003f + 0.006f * (1 - hard))));
        float smooth = 0, open = 0.1f + 0.6f * hard;
        for (int i = 0; i < length; i++)
        {
            float share = (float)i / length;
            smooth += (dice.Both() - smooth) * open;
            output[i] += smooth * level * MathF.Min(1, share * 8) * (1 - share) * (1 - share) * 2;
        }
    }
}
