using Engine.Sound;
using Engine.Sound.Mixing;
using Engine.Sound.Recipes;

namespace Engine.Tests.Sound;

/// <summary>A mixer with two groups, and someone who listens to what comes out of it.</summary>
internal sealed class Ears
{
    public Mixer Mixer { get; } = new(new Dictionary<string, GroupSettings>
    {
        ["music"] = new() { Volume = "MusicVolume", Priority = 10, Patient = true },
        ["fight"] = new() { Volume = "EffectsVolume", Priority = 128, AtOnce = 3 },
    });

    public MixerSource Play(AudioClip clip, string group = "fight", Action<MixerSource>? setUp = null)
    {
        var source = Mixer.CreateSource(group);
        setUp?.Invoke(source);
        source.Play(clip);
        return source;
    }

    /// <summary>What comes out, taken in odd portions as sound cards do. The mixer's own delay is left out.</summary>
    public (float[] Left, float[] Right) Hear(float seconds)
    {
        float[] both = new float[2 * ((int)(seconds * Mixer.Rate) + Mixer.Delay)];
        for (int at = 0; at < both.Length; at += 202) Mixer.Fill(both.AsSpan(at, Math.Min(202, both.Length - at)));
        both = both[(2 * Mixer.Delay)..];
        return ([.. both.Where((_, i) => i % 2 == 0)], [.. both.Where((_, i) => i % 2 == 1)]);
    }

    /// <summary>The level after a while, for steady clips.</summary>
    public float Level(float after = 0.05f) => Hear(after).Left[^1];

    /// <summary>A clip that stays at one level: the sum tells who is heard.</summary>
    public static AudioClip Steady(float level, float seconds = 10, string name = "steady", float ducks = 0)
    {
        short[] values = new short[(int)(seconds * Mixer.Rate)];
        Array.Fill(values, Samples.Pack(level));
        return new AudioClip(name, new Samples(values, 1)) { Ducks = ducks };
    }

    /// <summary>A stretch of an endless tone of 480 hertz.</summary>
    public static AudioClip Tone(int from, int to) =>
        new("tone", new Samples(Enumerable.Range(from, to - from).Select(i => Samples.Pack(ToneAt(i))).ToArray(), 1));

    public static float ToneAt(double sample) => 0.5f * MathF.Sin((float)(sample % 100 * MathF.Tau / 100));
}
