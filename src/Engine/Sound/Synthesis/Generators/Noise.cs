/*
 * Fills the buffer with one of four noises, whatever the frequency and strength. Each sample draws
 * one white number, and the kind decides whether it is passed on, summed with a leak, or used as
 * the height of a click.
 */
using Engine.Sound.Recipes;

namespace Engine.Sound.Synthesis.Generators;

public enum NoiseKind { White, Pink, Brown, Crackle }

/// <summary>White, pink and brown noise, and crackle: single clicks at random moments.</summary>
public sealed class Noise(NoiseKind kind) : IGenerator
{
    private static readonly Contour PlainRate = new(60);

    public void Fill(Span<float> output, ReadOnlySpan<float> frequency, SoundLayer layer, float strength, Dice dice)
    {
        var rate = layer.Rate ?? PlainRate;
        float a = 0, b = 0, c = 0, chance = 0;
        for (int i = 0; i < output.Length; i++)
        {
            float white = dice.Both();
            switch (kind)
            {
                case NoiseKind.Pink: // three leaky sums fall by about 3 decibels an octave together
                    a = 0.99765f * a + white * 0.0990460f;
                    b = 0.96300f * b + white * 0.2965164f;
                    c = 0.57000f * c + white * 1.0526913f;
                    output[i] = (a + b + c + white * 0.1848f) * 0.35f;
                    break;
                case NoiseKind.Brown:
                    // The leak keeps the sum from drifting away: even a steady 1 would settle at
                    // 0.06 / 0.004 = 15.
                    a = 0.996f * a + white * 0.06f;
                    output[i] = a * 1.6f;
                    break;
                case NoiseKind.Crackle:
                    // The rate counts clicks a second, so 60 becomes a chance of 60 /
                    // Waveform.Rate for each sample.
                    if ((i & 31) == 0) chance = rate.At((double)i / Waveform.Rate) / Waveform.Rate;
                    if (dice.Unit() < chance) a += white * (0.3f + dice.Unit()) * 3;
                    a *= 0.75f;
                    output[i] = a;
                    break;
                default:
                    output[i] = white;
                    break;
            }
        }
    }
}
