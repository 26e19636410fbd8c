using Engine.Sound.Measuring;

namespace Engine.Sound.Synthesis.Effects;

/// <summary>Brings a finished sound to its loudness, holds peaks below the ceiling and removes what is below hearing.</summary>
public static class Mastering
{
    private const float Ceiling = 0.74f; // -2.6 dB; leaves room for peaks between samples

    public static void RemoveRumble(Waveform sound, float hertz)
    {
        foreach (var channel in sound.Channels)
        {
            var filter = new StateFilter();
            filter.Set(hertz, 0.7f);
            filter.Run(channel.Samples, dry: 1, low: -1, band: -1);
        }
    }

    /// <summary>
    /// Takes 4 decibels off the octave around 1200 hertz, where hits are heard, 2.5 off what lies above, and moves the players apart.
    /// </summary>
    public static void MakeRoomForEffects(Waveform music)
    {
        foreach (var channel in music.Channels)
        {
            var filter = new StateFilter();
            filter.Set(1000, 0.7f);
            filter.Run(channel.Samples, dry: 0.75f, low: 0.25f, band: -0.12f);
        }
        for (int i = 0; i < music.Length; i++)
        {
            float apart = 0.18f * (music.Left[i] - music.Right[i]);
            (music.Left[i], music.Right[i]) = (music.Left[i] + apart, music.Right[i] - apart);
        }
    }

    public static void Finish(Waveform sound, float loudness, bool loops)
    {
        for (int pass = 0; pass < 3; pass++) // the limiter takes a little loudness away again
        {
            double now = Loudness.Of(sound);
            if (double.IsInfinity(now)) return;
            sound.Scale((float)Math.Pow(10, (loudness - now) / 20));
            if (sound.Peak <= Ceiling) return;
            Limit(sound, loops);
        }
    }

    /// <summary>The limiter hears a loop as a ring: its end before its beginning, and its beginning after its end.</summary>
    private static void Limit(Waveform sound, bool loops)
    {
        const int lead = Limiter.Delay;
        var limiter = new Limiter(Ceiling);
        int length = sound.Length;
        float[] firstLeft = [.. sound.Left[..Math.Min(lead, length)]], firstRight = [.. sound.Right[..firstLeft.Length]];
        for (int i = loops ? -lead : 0; i < length + lead; i++)
        {
            float left = 0, right = 0;
            if (i < length) (left, right) = (sound.Left[(i + length) % length], sound.Right[(i + length) % length]);
            else if (loops) (left, right) = (firstLeft[i - length], firstRight[i - length]);
            limiter.Run(ref left, ref right);
            if (i >= lead) (sound.Left[i - lead], sound.Right[i - lead]) = (left, right);
        }
    }
}
