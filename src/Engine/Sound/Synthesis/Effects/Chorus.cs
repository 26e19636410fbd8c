using Engine.Sound.Recipes;
using Engine.Sound.Synthesis.Generators;

namespace Engine.Sound.Synthesis.Effects;

/// <summary>A second player who is never quite in time: a delay that sways, to the other side in the other channel.</summary>
/// <param name="Rate">Turns a second.</param>
[Row]
public sealed record Chorus(float Rate, float Milliseconds, float Share)
{
    private const int Size = 4096;

    public void Run(Waveform sound)
    {
        Run(sound.Left, 0);
        Run(sound.Right, 0.37);
    }

    private void Run(Span<float> sound, double phase)
    {
        float[] line = new float[Size];
        float depth = Math.Min(Milliseconds, 20) * Waveform.Rate / 1000f;
        for (int i = 0; i < sound.Length; i++)
        {
            line[i & (Size - 1)] = sound[i];
            float delay = 240 + depth * (1 + Sine.At(phase + (double)i * Rate / Waveform.Rate));
            int whole = (int)delay;
            float rest = delay - whole, near = line[(i - whole) & (Size - 1)], far = line[(i - whole - 1) & (Size - 1)];
            sound[i] = sound[i] * (1 - Share * 0.4f) + (near + (far - near) * rest) * Share;
        }
    }
}
