namespace Engine.Sound.Synthesis.Effects;

/// <summary>A filter that gives low and band at once and stays calm while its frequency moves.</summary>
public sealed class StateFilter
{
    private float _first, _second, _a1, _a2, _a3, _damping;

    public float Low { get; private set; }
    public float Band { get; private set; }

    /// <param name="q">Resonance; 0.7 is plain.</param>
    public void Set(float hertz, float q)
    {
        float g = MathF.Tan(MathF.PI * Math.Clamp(hertz, 10, Waveform.Rate * 0.45f) / Waveform.Rate);
        _damping = 1 / q;
        _a1 = 1 / (1 + g * (g + _damping));
        _a2 = g * _a1;
        _a3 = g * _a2;
    }

    public void Run(float input)
    {
        float v3 = input - _second, v1 = _a1 * _first + _a2 * v3, v2 = _second + _a2 * _first + _a3 * v3;
        _first = 2 * v1 - _first;
        _second = 2 * v2 - _second;
        Low = v2;
        Band = v1 * _damping;
    }

    /// <summary>Filters a stretch of sound in place. What lies above the frequency is the sound less its low and its band.</summary>
    /// <param name="dry">Share of the sound as it was; low and band are shares of what the filter gives.</param>
    public void Run(Span<float> sound, float dry, float low, float band)
    {
        // Copies, which the processor keeps at hand: most of the time that music takes to render is spent here.
        float first = _first, second = _second, a1 = _a1, a2 = _a2, a3 = _a3, bandShare = band * _damping;
        for (int i = 0; i < sound.Length; i++)
        {
            float v3 = sound[i] - second, v1 = a1 * first + a2 * v3, v2 = second + a2 * first + a3 * v3;
            first = 2 * v1 - first;
            second = 2 * v2 - second;
            sound[i] = sound[i] * dry + v2 * low + v1 * bandShare;
        }
        (_first, _second) = (first, second);
    }
}
