/*
 * Adds up how a sound's power spreads over frequency. The constructor does the work: it averages
 * the two channels, cuts them into overlapping blocks and runs each through Transform. Share,
 * Centre and Likeness only read the resulting table and give ratios or weighted means, so loudness
 * cancels out.
 */
using Engine.Sound.Synthesis;

namespace Engine.Sound.Measuring;

/// <summary>The mean power of a sound by frequency.</summary>
public sealed class Spectrum
{
    private const int Size = 4096;
    /// <summary>
    /// A sum over blocks, not divided by their number, so only proportions between entries mean
    /// anything.
    /// </summary>
    private readonly double[] _power = new double[Size / 2];

    public Spectrum(Waveform sound)
    {
        double[] real = new double[Size];
        double[] imaginary = new double[Size];
        // The first block runs however short the sound is; another follows only while samples lie
        // beyond the last: 5000 samples take blocks at 0 and 2048.
        for (int start = 0; start == 0 || start + Size / 2 < sound.Length; start += Size / 2)
        {
            for (int i = 0; i < Size; i++)
            {
                int at = start + i;
                double window = 0.5 - 0.5 * Math.Cos(Math.Tau * i / Size);
                // Overlapping windows add up to 1. Nothing overlaps the first half of the first
                // block, so it keeps full weight; faded in, a sharp beginning would be lost.
                real[i] = at < sound.Length ? (sound.Left[at] + sound.Right[at]) * 0.5 * (start == 0 && i < Size / 2 ? 1 : window) : 0;
                imaginary[i] = 0;
            }
            Transform(real, imaginary);
            for (int i = 0; i < Size / 2; i++) _power[i] += real[i] * real[i] + imaginary[i] * imaginary[i];
        }
    }

    /// <summary>The share of all power between two frequencies, 0 to 1.</summary>
    public double Share(double from, double to)
    {
        double inside = 0, all = 1e-12;
        // Entry 0 is the constant offset, not a tone, and stays out.
        for (int i = 1; i < _power.Length; i++)
        {
            double hertz = (double)i * Waveform.Rate / Size;
            all += _power[i];
            // The upper end is excluded, so adjoining bands don't count an entry twice.
            if (hertz >= from && hertz < to) inside += _power[i];
        }
        return inside / all;
    }

    /// <summary>The frequency in the middle of the power, on the ear's scale.</summary>
    public double Centre()
    {
        double sum = 0, all = 1e-12;
        for (int i = 1; i < _power.Length; i++)
        {
            // Averaging logarithms puts equal power at 100 and 400 hertz at 200, not 250.
            sum += Math.Log2((double)i * Waveform.Rate / Size) * _power[i];
            all += _power[i];
        }
        return Math.Pow(2, sum / all);
    }

    /// <summary>Likeness of two spectra in third octaves: 1 is the same.</summary>
    public double Likeness(Spectrum other)
    {
        double both = 0, mine = 1e-12, theirs = 1e-12;
        for (double hertz = 60; hertz < 14000; hertz *= 1.26)
        {
            double a = Math.Sqrt(Share(hertz, hertz * 1.26)), b = Math.Sqrt(other.Share(hertz, hertz * 1.26));
            both += a * b;
            mine += a * a;
            theirs += b * b;
        }
        // The cosine between the two lists of band levels; silence gives 0, even against silence.
        return both / Math.Sqrt(mine * theirs);
    }

    private static void Transform(double[] real, double[] imaginary)
    {
        for (int i = 1, j = 0; i < Size; i++)
        {
            // Counts j upwards with its bits mirrored: 2048, 1024, 3072 for i = 1, 2, 3. This
            // needs Size to be a power of two.
            int bit = Size >> 1;
            for (; (j & bit) != 0; bit >>= 1) j ^= bit;
            j ^= bit;
            if (i >= j) continue;
            (real[i], real[j]) = (real[j], real[i]);
            (imaginary[i], imaginary[j]) = (imaginary[j], imaginary[i]);
        }
        for (int length = 2; length <= Size; length <<= 1)
        {
            double stepReal = Math.Cos(-Math.Tau / length), stepImaginary = Math.Sin(-Math.Tau / length);
            for (int start = 0; start < Size; start += length)
            {
                double turnReal = 1, turnImaginary = 0;
                for (int k = start; k < start + length / 2; k++)
                {
                    int far = k + length / 2;
                    double r = real[far] * turnReal - imaginary[far] * turnImaginary,
                        m = real[far] * turnImaginary + imaginary[far] * turnReal;
                    // The far value goes first, as it needs the near one unchanged.
                    real[far] = real[k] - r;
                    imaginary[far] = imaginary[k] - m;
                    real[k] += r;
                    imaginary[k] += m;
                    (turnReal, turnImaginary) = (turnReal * stepReal - turnImaginary * stepImaginary,
                        turnReal * stepImaginary + turnImaginary * stepReal);
                }
            }
        }
    }
}
