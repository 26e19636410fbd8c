namespace Engine.Painting.Surfaces;

/// <summary>How a ground, button, bar or badge looks; lengths are pixels at the reference size of the screen.</summary>
public sealed class SurfaceStyle
{
    public SurfaceShape Shape { get; init; }

    /// <summary>Hides what lies behind it from the pointer too: a ground, a veil, a panel.</summary>
    public bool Solid { get; init; }

    public Shade Face { get; set; }

    /// <summary>An image's colour dyes only the face: the ink line stays dark and the cut edge white.</summary>
    public bool SparesEdge { get; init; }

    /// <summary>Radius of the outer corners; more than half the height makes a pill.</summary>
    public float Corner { get; init; }

    /// <summary>Where they differ: upper left, upper right, lower right, lower left.</summary>
    public float[]? Corners { get; set; }

    /// <summary>Width of the line, which lies inside the given rectangle.</summary>
    public float Line { get; init; }

    public Rgba LineColour { get; init; } = Rgba.Ink;

    /// <summary>A dash and the gap after it, for the line of an empty place.</summary>
    public float[]? Dashes { get; init; }

    /// <summary>These sides run out of the picture and have no line.</summary>
    public Sides Open { get; init; }

    /// <summary>Height of the darker lower edge.</summary>
    public float Lip { get; init; }

    public Rgba LipColour { get; set; }

    /// <summary>How far the shadow falls.</summary>
    public float Shadow { get; init; }

    /// <summary>The cut edge of a sticker, outside the rectangle.</summary>
    public float Edge { get; init; }

    public Rgba EdgeColour { get; init; } = Rgba.White;

    /// <summary>A white band inside the line.</summary>
    public float Rim { get; init; }

    /// <summary>Height of the light along the top of a bar.</summary>
    public float Shine { get; init; }

    /// <summary>How white the rays from the middle are, from 0 to 1.</summary>
    public float Rays { get; set; }

    /// <summary>Colour of the printer's dots that grow towards the lower edge.</summary>
    public Rgba Dots { get; set; }

    /// <summary>From one row of dots to the next.</summary>
    public float DotStep { get; init; } = 5;

    /// <summary>A colour that fills the left part and runs into the face.</summary>
    public Rgba Sweep { get; init; }

    /// <summary>A copy to build another style on.</summary>
    internal SurfaceStyle Copy() => (SurfaceStyle)MemberwiseClone();
}
