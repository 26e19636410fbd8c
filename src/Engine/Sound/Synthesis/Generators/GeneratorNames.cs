/*
 * Builds one instance for each name on first use and finds it by exact lower-case spelling; notes
 * share the instances, so a generator must keep its running state in locals.
 */
namespace Engine.Sound.Synthesis.Generators;

/// <summary>All generators by the name that recipes use.</summary>
public static class GeneratorNames
{
    private static readonly Dictionary<string, IGenerator> All = Create();

    public static IGenerator Get(string name) =>
        All.TryGetValue(name, out var generator) ? generator : throw new FormatException($"No generator is called '{name}'.");

    private static Dictionary<string, IGenerator> Create()
    {
        var all = new Dictionary<string, IGenerator> { ["fm"] = new FmPair(), ["pluck"] = new Pluck(), ["voice"] = new Throat() };
        foreach (var wave in Enum.GetValues<Wave>()) all.Add(wave.ToString().ToLowerInvariant(), new Tone(wave));
        foreach (var kind in Enum.GetValues<NoiseKind>()) all.Add(kind.ToString().ToLowerInvariant(), new Noise(kind));
        // Add throws on a name already taken, so a material can't be called like a wave or a noise
        // kind.
        foreach (var (name, material) in BodyMaterial.All) all.Add(name, new Body(material));
        return all;
    }
}
