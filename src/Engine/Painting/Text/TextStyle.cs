namespace Engine.Painting.Text;

/// <summary>How a text looks; lengths are pixels at the reference size of the screen.</summary>
public sealed record TextStyle
{
    public float Size { get; init; } = 20;

    public FontWeight Weight { get; init; } = FontWeight.Medium;

    /// <summary>The letters' colour, or two from the top of the capitals to the foot of the line.</summary>
    public Shade Face { get; init; } = Rgba.Ink;

    /// <summary>Width of the line around the letters; 0 for none.</summary>
    public float Line { get; init; }

    public Rgba LineColour { get; init; } = Rgba.Ink;

    /// <summary>How far the line is drawn out downwards.</summary>
    public float Drop { get; init; }

    /// <summary>From one line of text to the next, in type sizes.</summary>
    public float Step { get; init; } = 1.36f;

    /// <summary>Letters with a line around them are a little fatter and rounder.</summary>
    internal float Fat => Line > 0 ? 0.03f * Size : 0;
}
