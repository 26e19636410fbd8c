using Engine.Sound.Synthesis;

namespace Engine.Sound.Measuring;

/// <summary>Loudness after ITU-R BS.1770. Sounds under three seconds count by their loudest 400 ms (at least 100 ms
/// of length are assumed); longer ones as a whole, silent stretches left out.</summary>
public static class Loudness
{
    private const int Hop = Waveform.Rate / 100;

    public static double Of(Waveform sound)
    {
        int hops = (sound.Length + Hop - 1) / Hop;
        double[] power = new double[hops];
        Weigh(sound.Left, power);
        Weigh(sound.Right, power);
        if (sound.Seconds < 3)
        {
            int window = Math.Clamp(hops, 10, 40);
            double best = 0, sum = 0;
            for (int i = 0; i < hops; i++)
            {
                sum += power[i] - (i >= window ? power[i - window] : 0);
                best = Math.Max(best, sum);
            }
            return Decibels(best / (window * Hop));
        }

        var blocks = new List<double>();
        for (int i = 0; i + 40 <= hops; i += 10)
        {
            double sum = 0;
            for (int k = 0; k < 40; k++) sum += power[i + k];
            blocks.Add(sum / (40 * Hop));
        }
        double Mean(double gate) => blocks.Where(block => Decibels(block) > gate).DefaultIfEmpty(0).Average();
        return Decibels(Mean(Decibels(Mean(-70)) - 10));
    }

    private static double Decibels(double power) => -0.691 + 10 * Math.Log10(power);

    /// <summary>The ear's weighting: a shelf for the head, then less bass. Adds the squares per hop.</summary>
    private static void Weigh(ReadOnlySpan<float> sound, double[] power)
    {
        double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double x = sound[i] + 1.69065929318241 * a1 - 0.73248077421585 * a2;
            double y = 1.53512485958697 * x - 2.69169618940638 * a1 + 1.19839281085285 * a2;
            a2 = a1;
            a1 = x;
            double z = y + 1.99004745483398 * b1 - 0.99007225036621 * b2;
            double w = z - 2 * b1 + b2;
            b2 = b1;
            b1 = z;
            power[i / Hop] += w * w;
        }
    }
}
