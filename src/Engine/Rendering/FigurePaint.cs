namespace Engine.Rendering;

/// <summary>What a material makes of a figure.</summary>
public readonly record struct FigurePaint()
{
    /// <summary>"_Color": multiplies all colours.</summary>
    public Vector3 Tint { get; init; } = Vector3.One;

    /// <summary>"_EmissionColor": light that the figure gives by itself; W is how much of its other light this replaces.</summary>
    public Vector4 Glow { get; init; }

    /// <summary>"_Fade": 0 is fully there, 1 is gone.</summary>
    public float Fade { get; init; }

    /// <summary>"_ThroughFog": at 1 no fog hides it.</summary>
    public float ThroughFog { get; init; }

    /// <summary>"_OutlineColor": light on the ink of its outline.</summary>
    public Vector3 Outline { get; init; }

    /// <summary>
    /// "_HiddenColor": outlines what other figures hide of this one. W is how strongly it also fills it; at 0 nothing shows.
    /// </summary>
    public Vector4 Hidden { get; init; }

    public static FigurePaint Of(Material material) => new()
    {
        Tint = material.Has("_Color") ? material.GetColour("_Color").Linear : Vector3.One,
        Glow = material.GetVector("_EmissionColor"),
        Fade = material.GetFloat("_Fade"),
        ThroughFog = material.GetFloat("_ThroughFog"),
        Outline = material.GetVector("_OutlineColor").AsVector3(),
        Hidden = material.GetVector("_HiddenColor"),
    };
}
