/*
 * Generates plain waveforms from a phase counted in turns, adding to the buffer so that voices
 * pile up. Fill lays out the detuned voices, Run picks the loop for the wave, and Corner gives the
 * correction that smooths each jump.
 */
using Engine.Sound.Recipes;

namespace Engine.Sound.Synthesis.Generators;

public enum Wave { Sine, Triangle, Saw, Square, Pulse }

/// <summary>Sine, triangle, saw, square and pulse without aliasing: corners are rounded by a polynomial step.</summary>
public sealed class Tone(Wave wave) : IGenerator
{
    public void Fill(Span<float> output, ReadOnlySpan<float> frequency, SoundLayer layer, float strength, Dice dice)
    {
        int voices = Math.Max(1, layer.Voices);
        // Voices at random phases add up in power, so the root keeps the loudness about even.
        float gain = 1f / MathF.Sqrt(voices);
        for (int voice = 0; voice < voices; voice++)
        {
            float place = voices == 1 ? 0 : voice * 2f / (voices - 1) - 1;
            // Spread is in cents: with three voices and a spread of 10, the outer ones lie about
            // 10 below and above. A lone voice draws its number too, but ignores it.
            float detune = MathF.Pow(2, (place + dice.Both() * 0.15f * (voices - 1) / voices) * layer.Spread / 1200f);
            Run(output, frequency, voices == 1 ? 0 : dice.Unit(), voices == 1 ? 1 : detune, gain, layer.Width);
        }
    }

    private void Run(Span<float> output, ReadOnlySpan<float> frequency, double phase, float detune, float gain, float width)
    {
        if (wave == Wave.Square) width = 0.5f;
        if (wave == Wave.Sine) RunSine(output, frequency, phase, detune / Waveform.Rate, gain);
        else if (wave == Wave.Saw) RunSaw(output, frequency, phase, detune / Waveform.Rate, gain);
        else RunPulse(output, frequency, phase, detune / Waveform.Rate, gain, width);
    }

    private static void RunSine(Span<float> output, ReadOnlySpan<float> frequency, double phase, float pace, float gain)
    {
        for (int i = 0; i < output.Length; i++)
        {
            output[i] += Sine.At(phase) * gain;
            phase += frequency[i] * pace;
            if (phase >= 1) phase -= 1;
        }
    }

    private static void RunSaw(Span<float> output, ReadOnlySpan<float> frequency, double phase, float pace, float gain)
    {
        for (int i = 0; i < output.Length; i++)
        {
            double step = frequency[i] * pace;
            output[i] += ((float)(1 - 2 * phase) + Corner(phase, step)) * gain;
            phase += step;
            if (phase >= 1) phase -= 1;
        }
    }

    /// <summary>A triangle is the running sum of a square.</summary>
    private void RunPulse(Span<float> output, ReadOnlySpan<float> frequency, double phase, float pace, float gain, float width)
    {
        // The average of the pulse, taken off below: width 0.25 gives 0.25 - 0.75 = -0.5.
        float triangle = 0, mean = 2 * width - 1;
        for (int i = 0; i < output.Length; i++)
        {
            // This second phase passes 0 when the first reaches width, so Corner can serve the
            // fall as well.
            double step = frequency[i] * pace, second = phase + 1 - width;
            if (second >= 1) second -= 1;
            float value = (phase < width ? 1f : -1f) + Corner(phase, step) - Corner(second, step);
            // At step 0.01 and width 0.5, half a period adds 50 * 0.04 = 2, the height from -1 to
            // 1. The small leak pulls an offset back towards 0.
            if (wave == Wave.Triangle) value = triangle += (float)(4 * step) * value - triangle * 0.0005f;
            else value -= mean;
            output[i] += value * gain;
            phase += step;
            if (phase >= 1) phase -= 1;
        }
    }

    /// <summary>
    /// Fits an upward jump of 2 at phase 0: it tends to 1 just before and is -1 just after, so both
    /// sides meet at 0, and it fades out one step away. With step 0 neither branch divides.
    /// </summary>
    private static float Corner(double phase, double step)
    {
        if (phase < step)
        {
            double x = phase / step;
            return (float)(x + x - x * x - 1);
        }
        if (phase > 1 - step)
        {
            double x = (phase - 1) / step;
            return (float)(x * x + x + x + 1);
        }
        return 0;
    }
}
