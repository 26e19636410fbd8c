/*
 * Holds the data from which Body builds its partials, under names that GeneratorNames also
 * registers as generators. Ratios and Strengths are read with the same index, so a ratio without a
 * strength throws while a note renders. Only the proportions among the strengths count, because
 * Body divides by the root of their summed squares.
 */
namespace Engine.Sound.Synthesis.Generators;

/// <summary>How a struck thing rings: its partials as ratios, their strengths, the ring of the lowest in seconds,
/// and how much sooner the higher ones die away.</summary>
public sealed record BodyMaterial(float Ring, float Damping, float Knock, float[] Ratios, float[] Strengths)
{
    /// <summary>
    /// Ring belongs to ratio 1: the 3.98 of the marimba dies after 0.7 / 3.98^1.2, about 0.13
    /// seconds, and the 0.5 of the bell after 2.6 / 0.5^0.6, about 3.9.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, BodyMaterial> All = new Dictionary<string, BodyMaterial>
    {
        ["wood"] = new(0.16f, 1.1f, 0.5f, [1, 1.83f, 2.57f, 3.9f, 4.95f, 7.2f], [1, 0.5f, 0.6f, 0.3f, 0.25f, 0.15f]),
        ["marimba"] = new(0.7f, 1.2f, 0.2f, [1, 3.98f, 9.2f], [1, 0.3f, 0.1f]),
        ["stone"] = new(0.06f, 0.7f, 0.8f, [1, 1.71f, 2.63f, 3.4f, 4.8f, 6.1f], [1, 0.8f, 0.7f, 0.5f, 0.4f, 0.3f]),
        ["bone"] = new(0.09f, 0.9f, 0.6f, [1, 2.14f, 3.71f, 5.9f], [1, 0.7f, 0.4f, 0.2f]),
        ["glass"] = new(0.9f, 0.7f, 0.15f, [1, 2.32f, 4.25f, 6.63f, 9.38f], [1, 0.6f, 0.45f, 0.25f, 0.12f]),
        ["metal"] = new(1.1f, 0.6f, 0.2f, [1, 1.42f, 2.09f, 2.76f, 3.55f, 4.6f, 5.4f, 6.9f],
            [1, 0.6f, 0.55f, 0.6f, 0.4f, 0.3f, 0.3f, 0.15f]),
        ["tin"] = new(0.3f, 0.5f, 0.5f, [1, 1.34f, 1.79f, 2.42f, 3.13f, 3.9f, 4.7f, 5.9f, 7.3f],
            [1, 0.9f, 0.8f, 0.7f, 0.6f, 0.4f, 0.35f, 0.25f, 0.15f]),
        ["bar"] = new(1.4f, 0.9f, 0.1f, [1, 2.756f, 5.404f, 8.93f], [1, 0.4f, 0.2f, 0.08f]),
        ["bell"] = new(2.6f, 0.6f, 0.08f, [0.5f, 1, 1.19f, 1.5f, 2, 2.51f, 2.66f, 3.01f, 4.1f],
            [0.5f, 0.9f, 0.6f, 0.3f, 1, 0.4f, 0.3f, 0.35f, 0.2f]),
        ["skin"] = new(0.32f, 0.8f, 0.35f, [1, 1.59f, 2.14f, 2.3f, 2.65f, 2.92f, 3.5f], [1, 0.6f, 0.4f, 0.3f, 0.25f, 0.2f, 0.12f]),
    };
}
