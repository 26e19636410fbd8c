using Engine.Sound.Synthesis;

namespace Engine.Sound.Measuring;

/// <summary>The figures of a finished sound, and what is wrong with them.</summary>
public sealed class SoundReport
{
    private readonly double _edge;
    private readonly bool _loops;

    public double Seconds { get; }
    /// <summary>LUFS.</summary>
    public double Loudness { get; }
    /// <summary>The highest point of the curve through the samples, in decibels.</summary>
    public double Peak { get; }
    /// <summary>Milliseconds from the first audible moment until the level has come within 2 dB of its highest.</summary>
    public double Attack { get; }
    /// <summary>How far the mean lies from zero.</summary>
    public double Offset { get; }
    /// <summary>The step from the end to the beginning against the largest step near by: above 1 it clicks.</summary>
    public double Seam { get; }
    /// <summary>Share of the power between 2.5 and 5 kilohertz, where the ear tires first.</summary>
    public double Harsh { get; }
    public Spectrum Spectrum { get; }

    public SoundReport(Waveform sound, bool loops)
    {
        _loops = loops;
        Seconds = sound.Seconds;
        Loudness = Measuring.Loudness.Of(sound);
        Peak = 20 * Math.Log10(Math.Max(TruePeak(sound.Left, loops), TruePeak(sound.Right, loops)) + 1e-9);
        Attack = AttackOf(sound);
        double whole = Math.Max(sound.Length, Waveform.Rate / 4); // a mean over less than a quarter second is no offset yet
        Offset = sound.Channels.Max(static channel => Math.Abs(Sum(channel.Samples))) / whole;
        Spectrum = new Spectrum(sound);
        Harsh = Spectrum.Share(2500, 5000);
        Seam = Jump(sound.Left);
        _edge = Math.Max(Math.Abs(sound.Left[0]), Math.Max(Math.Abs(sound.Left[^1]), Math.Abs(sound.Right[^1])));
    }

    /// <param name="wanted">The loudness that it should have.</param>
    public string Faults(double wanted)
    {
        var faults = new List<string>();
        if (Math.Abs(Loudness - wanted) > 1) faults.Add($"loudness {Loudness - wanted:+0.0;-0.0}");
        if (Peak > -1) faults.Add("peak");
        if (Offset > 0.002) faults.Add("offset");
        if (Harsh > 0.3) faults.Add("harsh");
        if (_loops && Seam > 1) faults.Add("seam");
        if (!_loops && _edge > 0.003) faults.Add("edge");
        return string.Join(", ", faults);
    }

    private static double Sum(ReadOnlySpan<float> sound)
    {
        double sum = 0;
        foreach (float value in sound) sum += value;
        return sum;
    }

    private static double Jump(ReadOnlySpan<float> sound)
    {
        double largest = 1e-6;
        int near = Math.Min(960, sound.Length - 1);
        for (int i = 1; i < near; i++)
        {
            largest = Math.Max(largest, Math.Abs(sound[i] - sound[i - 1]));
            largest = Math.Max(largest, Math.Abs(sound[^i] - sound[^(i + 1)]));
        }
        return Math.Abs(sound[0] - sound[^1]) / largest;
    }

    private static double AttackOf(Waveform sound)
    {
        const int hop = Waveform.Rate / 1000;
        double[] level = new double[sound.Length / hop + 1];
        for (int i = 0; i < sound.Length; i++) level[i / hop] += sound.Left[i] * sound.Left[i] + sound.Right[i] * sound.Right[i];
        for (int i = level.Length - 1; i > 0; i--)
        {
            double sum = 0;
            for (int k = Math.Max(0, i - 4); k <= i; k++) sum += level[k];
            level[i] = sum;
        }
        double highest = level.Max();
        int first = Array.FindIndex(level, value => value > highest * 0.0001),
            full = Array.FindIndex(level, value => value > highest * 0.63);
        return full - first;
    }

    /// <summary>Looks four times as finely as the samples lie, wherever they come near their highest.</summary>
    private static double TruePeak(ReadOnlySpan<float> sound, bool loops)
    {
        double peak = 0, near = 0;
        foreach (float value in sound) near = Math.Max(near, Math.Abs(value));
        for (int i = 0; i < sound.Length; i++)
        {
            double here = Math.Abs(sound[i]);
            peak = Math.Max(peak, here);
            if (here < near * 0.6) continue;
            for (int quarter = 1; quarter < 4; quarter++) peak = Math.Max(peak, Math.Abs(Between(sound, i, quarter / 4.0, loops)));
        }
        return peak;
    }

    /// <summary>The curve's height between a sample and the next.</summary>
    private static double Between(ReadOnlySpan<float> sound, int index, double share, bool loops)
    {
        const int reach = 12;
        double sum = 0;
        for (int k = -reach + 1; k <= reach; k++)
        {
            int at = index + k;
            if (loops) at = (at + sound.Length) % sound.Length;
            if (at < 0 || at >= sound.Length) continue;
            double x = k - share;
            sum += sound[at] * Math.Sin(Math.PI * x) / (Math.PI * x) * (0.5 + 0.5 * Math.Cos(Math.PI * x / (reach + 1)));
        }
        return sum;
    }
}
