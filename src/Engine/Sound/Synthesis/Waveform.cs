using System.Runtime.InteropServices;

namespace Engine.Sound.Synthesis;

/// <summary>
/// Sound in the making: two channels of equal length in full precision, <see cref="Rate"/> samples a second. It is disposed like its
/// channels.
/// </summary>
public sealed class Waveform(int length) : IDisposable
{
    public const int Rate = 48000;

    public MonoSound[] Channels { get; } = [new(length), new(length)];
    public Span<float> Left => Channels[0].Samples;
    public Span<float> Right => Channels[1].Samples;
    public int Length => Channels[0].Length;
    public double Seconds => (double)Length / Rate;
    public float Peak => Math.Max(PeakOf(Left), PeakOf(Right));

    /// <summary>Adds a mono sound at a place between left (-1) and right (1), equally loud everywhere.</summary>
    public void Add(ReadOnlySpan<float> sound, int start, float gain, float pan)
    {
        var (left, right) = Panning.Share(gain, pan);
        int from = Math.Max(0, -start), to = Math.Min(sound.Length, Length - start);
        if (to <= from) return;
        Add(sound.Slice(from, to - from), Left[(start + from)..], left);
        Add(sound.Slice(from, to - from), Right[(start + from)..], right);
    }

    public void Add(Waveform other, float gain)
    {
        int count = Math.Min(Length, other.Length);
        Add(other.Left[..count], Left, gain);
        Add(other.Right[..count], Right, gain);
    }

    public void Scale(float gain)
    {
        for (int i = 0; i < Length; i++) Scale(i, gain);
    }

    public void Scale(int at, float gain)
    {
        Left[at] *= gain;
        Right[at] *= gain;
    }

    /// <summary>The last samples sink to nothing.</summary>
    public void FadeOut(int samples)
    {
        for (int i = 0; i < samples; i++) Scale(Length - 1 - i, (float)i / samples);
    }

    public void Cut(int length)
    {
        foreach (var channel in Channels) channel.Cut(length);
    }

    /// <summary>Cuts what is quieter than a level from the end.</summary>
    public void CutSilence(float level, int shortest)
    {
        int end = Length;
        while (end > shortest && Math.Max(Math.Abs(Left[end - 1]), Math.Abs(Right[end - 1])) < level) end--;
        Cut(end);
    }

    /// <summary>Both channels become their middle: for sounds that the game places in the room itself.</summary>
    public void MakeMono()
    {
        for (int i = 0; i < Length; i++) Left[i] = Right[i] = (Left[i] + Right[i]) * 0.5f;
    }

    public void Dispose()
    {
        foreach (var channel in Channels) channel.Dispose();
    }

    /// <summary>Several samples at a time: a piece of music adds up hundreds of millions of them.</summary>
    private static void Add(ReadOnlySpan<float> sound, Span<float> to, float gain)
    {
        var wide = MemoryMarshal.Cast<float, Vector<float>>(sound);
        var wideTo = MemoryMarshal.Cast<float, Vector<float>>(to);
        for (int i = 0; i < wide.Length; i++) wideTo[i] += wide[i] * gain;
        for (int i = wide.Length * Vector<float>.Count; i < sound.Length; i++) to[i] += sound[i] * gain;
    }

    private static float PeakOf(ReadOnlySpan<float> channel)
    {
        float peak = 0;
        foreach (float value in channel) peak = Math.Max(peak, Math.Abs(value));
        return peak;
    }
}
