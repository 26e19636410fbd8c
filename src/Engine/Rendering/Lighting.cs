namespace Engine.Rendering;

/// <summary>The light of a place. Colours are linear: the square of the usual 0..1 value.</summary>
public sealed record Lighting
{
    public required Vector3 TowardsSun { get; set; }
    public required Vector3 Sun { get; set; }
    public required Vector3 Sky { get; set; }
    public required Vector3 Ground { get; set; }
    /// <summary>Rooms get less sun and sky than figures, so that figures win.</summary>
    public float RoomSun { get; set; } = 1;
    public float RoomSky { get; set; } = 1;

    /// <summary>Light along the silhouettes, from behind.</summary>
    public required Vector3 Edge { get; set; }
    public Vector3 TowardsEdge { get; set; } = new(0.1f, 0.42f, 0.9f);

    public required Vector3 Fog { get; set; }
    /// <summary>Distances from the eye at which the fog begins, and at which it hides everything.</summary>
    public float FogFrom { get; set; } = 60;
    public float FogTo { get; set; } = 90;

    public Vector3 SkyTop { get; set; }
    public Vector3 SkyMiddle { get; set; }
    public Vector3 SkyBottom { get; set; }
    /// <summary>Where the sky begins: 0 lower edge of the picture, 1 upper.</summary>
    public float Horizon { get; set; }

    /// <summary>Colour of the outlines, and their width in a window 720 pixels high.</summary>
    public Vector3 Ink { get; set; } = new(0.02f, 0.012f, 0.05f);
    public float InkWidth { get; set; } = 1.5f;
    /// <summary>How dark the corners of the picture are.</summary>
    public float Vignette { get; set; } = 0.45f;
    public float Exposure { get; set; } = 1;

    /// <summary>Half the side of the square in which figures throw shadows, and its middle.</summary>
    public float ShadowReach { get; set; } = 8.5f;
    public Vector3 ShadowMiddle { get; set; } = new(0, 0, 0.5f);
}
