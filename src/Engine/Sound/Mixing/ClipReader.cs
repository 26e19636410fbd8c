namespace Engine.Sound.Mixing;

/// <summary>Adds stretches of clips to a bus, at any speed, each loudness moving evenly to the next.</summary>
internal sealed class ClipReader
{
    public const float HighestPitch = 3;

    /// <summary>Samples that the curve between two samples needs before and behind them.</summary>
    private const int Before = 1, Behind = 2;

    private readonly float[] _left = new float[(int)(Mixer.ChunkSize * HighestPitch) + Before + Behind + 1];
    private readonly float[] _right = new float[(int)(Mixer.ChunkSize * HighestPitch) + Before + Behind + 1];

    /// <summary>Adds one chunk from the playhead on, without moving it.</summary>
    /// <param name="left">Loudness to arrive at.</param>
    /// <param name="next">What follows when the clip ends.</param>
    public void Add(ref Playhead head, float left, float right, float pitch, bool loop, AudioClip? next, Bus bus)
    {
        float fromLeft = head.Left, fromRight = head.Right;
        var samples = head.Clip?.Samples;
        (head.Left, head.Right) = samples == null ? (0, 0) : (left, right);
        if (samples == null || (left == 0 && right == 0 && fromLeft == 0 && fromRight == 0)) return;

        int first = (int)head.Place;
        double share = head.Place - first;
        Fetch(samples, next?.Samples, first - Before, (int)(share + (Mixer.ChunkSize - 1) * pitch) + Before + Behind + 1, loop);
        float stepLeft = (left - fromLeft) / Mixer.ChunkSize, stepRight = (right - fromRight) / Mixer.ChunkSize;
        if (pitch == 1 && share == 0)
        {
            for (int i = 0; i < Mixer.ChunkSize; i++)
            {
                bus.Left[i] += _left[i + Before] * (fromLeft + stepLeft * i);
                bus.Right[i] += _right[i + Before] * (fromRight + stepRight * i);
            }
            return;
        }
        for (int i = 0; i < Mixer.ChunkSize; i++)
        {
            double place = share + i * (double)pitch;
            int at = (int)place;
            bus.Left[i] += Between(_left, at, (float)(place - at)) * (fromLeft + stepLeft * i);
            bus.Right[i] += Between(_right, at, (float)(place - at)) * (fromRight + stepRight * i);
        }
    }

    /// <summary>A smooth curve through four samples, between the two in the middle.</summary>
    private static float Between(float[] samples, int at, float share)
    {
        float a = samples[at], b = samples[at + 1], c = samples[at + 2], d = samples[at + 3];
        return b + 0.5f * share * (c - a + share * (2 * a - 5 * b + 4 * c - d + share * (3 * (b - c) + d - a)));
    }

    /// <summary>Unpacks samples, going on with the next clip or from the beginning where a clip ends.</summary>
    private void Fetch(Samples? samples, Samples? next, int at, int count, bool loop)
    {
        int done = 0;
        if (at < 0) // the curve's first sample lies before the clip
        {
            Unpack(samples, 0, done++, 1);
            at = 0;
        }
        while (done < count)
        {
            if (samples != null && at >= samples.Length)
            {
                at -= samples.Length;
                if (next != null) (samples, next) = (next, null);
                else if (!loop || samples.Length == 0) samples = null;
                continue;
            }
            int run = samples == null ? count - done : Math.Min(count - done, samples.Length - at);
            Unpack(samples, at, done, run);
            done += run;
            at += run;
        }
    }

    private void Unpack(Samples? samples, int from, int to, int count)
    {
        Span<float> left = _left.AsSpan(to, count), right = _right.AsSpan(to, count);
        if (samples == null || samples.IsSilent)
        {
            left.Clear();
            right.Clear();
            return;
        }
        var values = samples.Values.Span.Slice(from * samples.Channels, count * samples.Channels);
        if (samples.Channels == 1)
        {
            for (int i = 0; i < left.Length; i++) left[i] = values[i] * Samples.Step;
            left.CopyTo(right);
            return;
        }
        for (int i = 0; i < left.Length; i++)
        {
            left[i] = values[2 * i] * Samples.Step;
            right[i] = values[2 * i + 1] * Samples.Step;
        }
    }
}
