/*
 * Makes frequency-modulated tones from two phases counted in turns, which may grow without
 * wrapping because Sine.At uses only their fraction.
 */
using Engine.Sound.Recipes;

namespace Engine.Sound.Synthesis.Generators;

/// <summary>A sine whose phase is pushed by a second sine.</summary>
public sealed class FmPair : IGenerator
{
    private static readonly Contour PlainIndex = new(1);

    public void Fill(Span<float> output, ReadOnlySpan<float> frequency, SoundLayer layer, float strength, Dice dice)
    {
        var index = layer.Index ?? PlainIndex;
        double carrier = 0, modulator = 0;
        float last = 0, push = 0, touch = 0.4f + 0.6f * strength;
        for (int i = 0; i < output.Length; i++)
        {
            // The index is in radians, hence the division: 1 at strength 0.5 gives 0.7 / 6.283,
            // about 0.11 turns.
            if ((i & 31) == 0) push = index.At((double)i / Waveform.Rate) * touch / MathF.Tau;
            last = Sine.At(carrier + push * Sine.At(modulator) + layer.Feedback * last / MathF.Tau);
            output[i] = last;
            double step = frequency[i] / Waveform.Rate;
            carrier += step;
            modulator += step * layer.Ratio;
        }
    }
}
