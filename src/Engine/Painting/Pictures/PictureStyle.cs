namespace Engine.Painting.Pictures;

/// <summary>How an icon or a piece of art is finished; lengths are pixels at the reference size of the screen.</summary>
public sealed record PictureStyle
{
    /// <summary>Colour of an icon's body instead of its own; art becomes a flat shape in it.</summary>
    public Rgba? Main { get; init; }

    /// <summary>Colour of an icon's details instead of their own.</summary>
    public Rgba? Accent { get; init; }

    /// <summary>Width of the ink line around an icon; art has its own.</summary>
    public float Line { get; init; }

    public Rgba LineColour { get; init; } = Rgba.Ink;

    /// <summary>Width of the cut edge outside.</summary>
    public float Edge { get; init; }

    public Rgba EdgeColour { get; init; } = Rgba.White;

    /// <summary>How far the shadow falls.</summary>
    public float Shadow { get; init; }

    /// <summary>
    /// The part of a piece of art that fills the wanted size: left, top, width and height in its own coordinates.
    /// It stands on the lower edge; what is too much is cut at the top or at both sides.
    /// </summary>
    public float[]? Part { get; init; }

    /// <summary>Radius by which art is cut round; more than half the height makes a circle.</summary>
    public float Corner { get; init; }

    /// <summary>Where they differ: upper left, upper right, lower right, lower left.</summary>
    public float[]? Corners { get; init; }

    /// <summary>A colour over the whole picture, for who stands back.</summary>
    public Rgba Veil { get; init; }
}
