using Engine.Rendering;

namespace Talvik.Quality;

/// <summary>The light that comes from everywhere, in linear colours as in `Lighting`.</summary>
public sealed class AmbientLightingSettings
{
    public AmbientMode Mode = AmbientMode.Flat;

    /// <summary>Light that comes from all sides, in flat mode.</summary>
    public Vector3 AmbientColour;
    public Vector3 SkyColour;
    public Vector3 EquatorColour;
    public Vector3 GroundColour;
    public float AmbientIntensity = 1;

    public static AmbientLightingSettings CacheCurrentSettings(Lighting light) => new()
    {
        Mode = AmbientMode.Trilight,
        SkyColour = light.Sky,
        EquatorColour = (light.Sky + light.Ground) / 2,
        GroundColour = light.Ground,
    };

    public void Apply(Lighting light)
    {
        var (sky, ground) = Mode == AmbientMode.Flat ? (AmbientColour, AmbientColour) : Blend();
        light.Sky = Vector3.Max(sky * AmbientIntensity, Vector3.Zero);
        light.Ground = Vector3.Max(ground * AmbientIntensity, Vector3.Zero);
    }

    /// <summary>The renderer knows only a sky and a ground colour: these are the two that best match the three authored ones.</summary>
    private (Vector3 Sky, Vector3 Ground) Blend() =>
        (EquatorColour / 2 + (3 * SkyColour - GroundColour) / 4, EquatorColour / 2 + (3 * GroundColour - SkyColour) / 4);
}

public enum AmbientMode { Skybox, Trilight, Flat, Custom }
