using Engine.Sound.Synthesis.Effects;

namespace Engine.Sound.Mixing;

/// <summary>Joins music and effects, and guards the sum against peaks.</summary>
internal sealed class Output
{
    private const float Ceiling = 0.89f; // -1 dB

    /// <summary>
    /// A single blow stays below this. Where many fall at once, half of the decibels above it go, and the music doesn't duck.
    /// </summary>
    private const float Crowded = 0.5f; // -6 dB

    private readonly Muffler _muffler = new();
    private readonly Limiter _effectsPress = new(Crowded, 0.5f);

    /// <summary>Never turns the music down; it keeps it in time with the effects.</summary>
    private readonly Limiter _musicDelay = new(float.MaxValue);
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
            _effectsPress.Run(ref Effects.Left[i], ref Effects.Right[i]);
            _musicDelay.Run(ref Music.Left[i], ref Music.Right[i]);
            float left = (Music.Left[i] + Effects.Left[i]) * _gain, right = (Music.Right[i] + Effects.Right[i]) * _gain;
            _limiter.Run(ref left, ref right);
            (Chunk[2 * i], Chunk[2 * i + 1]) = (left, right);
            _gain += step;
        }
        _gain = gain;
    }
}
