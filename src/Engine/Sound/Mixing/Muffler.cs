/*
 * Low-passes the music bus in place, chunk by chunk, while a glide moves the cutoff between 20000
 * and 900 hertz.
 */
using Engine.Sound.Synthesis.Effects;

namespace Engine.Sound.Mixing;

/// <summary>Takes the heights away, as if the music played next door.</summary>
internal sealed class Muffler
{
    private const float Open = 20000, Closed = 900;
    /// <summary>
    /// Samples between two settings of the filters. The chunk size has to be a multiple of it, as
    /// the inner loop doesn't check the chunk's end.
    /// </summary>
    private const int Step = 48;

    private readonly StateFilter _left = new(), _right = new();
    private Glide _share = new(0, Mixer.ReturnSeconds, Mixer.RetreatSeconds);

    public void Run(Bus bus, bool muffled)
    {
        for (int start = 0; start < Mixer.ChunkSize; start += Step)
        {
            _share.Move(muffled ? 1 : 0, (float)Step / Mixer.Rate);
            // At a share of 0.5 the cutoff is about 4243 hertz. The dry sound is gone from a share
            // of 0.1 on, and at 0 the bus stays as it was.
            float hertz = Open * MathF.Pow(Closed / Open, _share.Value), wet = Math.Min(1, _share.Value * 10);
            _left.Set(hertz, 0.7f);
            _right.Set(hertz, 0.7f);
            for (int i = start; i < start + Step; i++)
            {
                _left.Run(bus.Left[i]);
                _right.Run(bus.Right[i]);
                bus.Left[i] += (_left.Low - bus.Left[i]) * wet;
                bus.Right[i] += (_right.Low - bus.Right[i]) * wet;
            }
        }
    }
}
