namespace Engine.Rendering;

/// <summary>What hides the distance.</summary>
/// <param name="From">Distance from the eye at which it begins.</param>
/// <param name="To">At which it hides everything.</param>
public readonly record struct Fog(Vector3 Colour, float From, float To)
{
    public static Fog Of(Lighting light) => new(light.Fog, light.FogFrom, light.FogTo);

    public static Fog Mix(in Fog a, in Fog b, float share) =>
        new(Vector3.Lerp(a.Colour, b.Colour, share), float.Lerp(a.From, b.From, share), float.Lerp(a.To, b.To, share));
}
