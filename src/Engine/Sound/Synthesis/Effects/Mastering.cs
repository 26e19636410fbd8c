using Engine.Sound.Measuring;

namespace Engine.Sound.Synthesis.Effects;

/// <summary>Brings a finished sound to its loudness, holds peaks below the ceiling and removes what is below hearing.</summary>
public static class Mastering
{
    private const float Ceiling = 0.74f; // -2.6 dB; leaves room for peaks between samples

    public static void RemoveRumble(Waveform sound, float hertz)
    {
        foreach (float[] channel in (float[][])[sound.Left, sound.Right])
        {
            var filter = new StateFilter();
            filter.Set(hertz, 0.7f);
            for (int i = 0; i < channel.Length; i++)
            {
                filter.Run(channel[i]);
                channel[i] = filter.High;
            }
        }
    }

    public static void Finish(Waveform sound, float loudness, bool loops)
    {
        for (int pass = 0; pass < 3; pass++) // the limiter takes a little loudness away again
        {
            double now = Loudness.Of(sound);
            if (double.IsInfinity(now)) return;
            sound.Scale((float)Math.Pow(10, (loudness - now) / 20));
            if (sound.Peak > Ceiling) Limit(sound, loops);
        }
    }

    /// <summary>The limiter hears a loop as a ring: its end before its beginning, and its beginning after its end.</summary>
    private static void Limit(Waveform sound, bool loops)
    {
        const int lead = Limiter.Delay;
        var limiter = new Limiter(Ceiling);
        float[] left = (float[])sound.Left.Clone(), right = (float[])sound.Right.Clone();
        int length = sound.Length;
        for (int i = -lead; i < length + lead; i++)
        {
            float nextLeft = 0, nextRight = 0;
            if (loops || (i >= 0 && i < length))
            {
                int at = (i + length) % length;
                nextLeft = left[at];
                nextRight = right[at];
            }
            limiter.Run(ref nextLeft, ref nextRight);
            if (i < lead) continue;
            sound.Left[i - lead] = nextLeft;
            sound.Right[i - lead] = nextRight;
        }
    }
}
