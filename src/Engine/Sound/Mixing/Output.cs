using Engine.Sound.Synthesis.Effects;

namespace Engine.Sound.Mixing;

/// <summary>Joins music and effects, and guards the sum against peaks.</summary>
internal sealed class Output
{
    private const float Ceiling = 0.89f; // -1 dB

    private readonly Muffler _muffler = new();
    private readonly Limiter _limiter = new(Ceiling);
    private float _gain = 1;

    public Bus Music { get; } = new();
    public Bus Effects { get; } = new();

    /// <summary>The finished chunk, left and right in turn.</summary>
    public float[] Chunk { get; } = new float[2 * Mixer.ChunkSize];

    public void Clear()
    {
        Music.Clear();
        Effects.Clear();
    }

    /// <param name="gain">The loudness of all to arrive at.</param>
    public void Finish(float gain, bool muffled)
    {
        _muffler.Run(Music, muffled);
        float step = (gain - _gain) / Mixer.ChunkSize;
        for (int i = 0; i < Mixer.ChunkSize; i++)
        {
            float left = (Music.Left[i] + Effects.Left[i]) * _gain, right = (Music.Right[i] + Effects.Right[i]) * _gain;
            _limiter.Run(ref left, ref right);
            (Chunk[2 * i], Chunk[2 * i + 1]) = (left, right);
            _gain += step;
        }
        _gain = gain;
    }
}
