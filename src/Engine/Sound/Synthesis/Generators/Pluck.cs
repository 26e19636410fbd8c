using Engine.Sound.Recipes;

namespace Engine.Sound.Synthesis.Generators;

/// <summary>A plucked string: a short noise runs round a delay as long as one period and loses its edge on the way.</summary>
public sealed class Pluck : IGenerator
{
    private const int Size = Waveform.Rate / 20 + 4; // room for one period of 20 hertz

    public void Fill(Span<float> output, ReadOnlySpan<float> frequency, SoundLayer layer, float strength, Dice dice)
    {
        float ring = ((IGenerator)this).Ring(layer);
        float bright = Math.Clamp(layer.Hard * (0.6f + 0.4f * strength), 0.02f, 1);
        float blur = 0.5f * (1 - bright) * 0.9f + 0.02f;
        float[] burst = Burst(Math.Clamp((int)(Waveform.Rate / frequency[0]), 4, Size - 4), bright, layer.Pick, dice);

        float[] line = new float[Size];
        int write = 0, whole = burst.Length;
        float before = 0, last = 0, lastRead = 0, share = 0, loss = 0;
        for (int i = 0; i < output.Length; i++)
        {
            if ((i & 31) == 0)
            {
                double length = Waveform.Rate / frequency[i] - blur;
                whole = Math.Clamp((int)(length - 0.3), 2, Size - 2);
                double rest = length - whole;
                share = (float)((1 - rest) / (1 + rest));
                loss = MathF.Pow(10, -3f / (frequency[i] * ring));
            }
            int read = write - whole;
            if (read < 0) read += Size;
            float old = line[read];
            float tuned = share * old + lastRead - share * last; // an all-pass tunes the fraction of a sample
            lastRead = old;
            last = tuned;
            float value = loss * ((1 - blur) * tuned + blur * before);
            before = tuned;
            if (i < burst.Length) value += burst[i];
            line[write] = value;
            output[i] = value;
            if (++write == Size) write = 0;
        }
    }

    /// <summary>The pluck itself: one period of noise, softened, with the notch that the place of the finger leaves.</summary>
    private static float[] Burst(int period, float bright, float pick, Dice dice)
    {
        float[] noise = new float[period];
        float soft = 0, mean = 0, keep = 1 - MathF.Pow(bright, 0.7f) * 0.95f;
        for (int pass = 0; pass < 2; pass++)
            for (int i = 0; i < period; i++) noise[i] = soft += ((pass == 0 ? dice.Both() : noise[i]) - soft) * (1 - keep);

        int notch = Math.Max(1, (int)(period * pick));
        float[] burst = new float[period];
        for (int i = 0; i < period; i++) mean += burst[i] = noise[i] - noise[(i + notch) % period];
        mean /= period;
        double power = 0;
        for (int i = 0; i < period; i++) power += (burst[i] - mean) * (burst[i] - mean);
        float level = 0.5f / (float)Math.Sqrt(power / period + 1e-9);
        for (int i = 0; i < period; i++) burst[i] = (burst[i] - mean) * level;
        return burst;
    }
}
