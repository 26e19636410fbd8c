using Engine.Sound.Synthesis;

namespace Engine.Sound;

/// <summary>
/// Finished sound, 16 bits a sample, left and right in turn if there are two channels. Silence has a length but no values.
/// </summary>
public sealed record Samples(ReadOnlyMemory<short> Values, int Channels, int Length)
{
    /// <summary>What one step of a value is worth, where 1 is the loudest.</summary>
    public const float Step = 1f / short.MaxValue;

    public Samples(ReadOnlyMemory<short> values, int channels) : this(values, channels, values.Length / channels) { }

    public float Seconds => (float)Length / Waveform.Rate;
    public bool IsSilent => Values.IsEmpty;

    public static short Pack(float value) => (short)Math.Clamp(MathF.Round(value * short.MaxValue), short.MinValue, short.MaxValue);

    /// <param name="channels">With one channel, the left of two equal ones is kept.</param>
    public static Samples Of(Waveform sound, int channels)
    {
        short[] values = new short[sound.Length * channels];
        for (int i = 0; i < sound.Length; i++)
        {
            values[i * channels] = Pack(sound.Left[i]);
            if (channels == 2) values[i * 2 + 1] = Pack(sound.Right[i]);
        }
        return new Samples(values, channels);
    }
}
