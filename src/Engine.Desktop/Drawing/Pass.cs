namespace Engine.Desktop.Drawing;

/// <summary>How a group of meshes is drawn.</summary>
/// <param name="ForRooms">Rooms get light and lamps of their own.</param>
internal sealed record Pass(WorldShader Shader, bool ForRooms)
{
    /// <summary>For outlines and shadows: draws what faces away.</summary>
    public bool BackSides { get; init; }

    /// <summary>Blends with what is behind, for figures that fade.</summary>
    public bool Blended { get; init; }

    /// <summary>Leaves the picture and notes only how far away things are.</summary>
    public bool DepthOnly { get; init; }

    /// <summary>Paints over whatever is nearer.</summary>
    public bool OverAll { get; init; }

    /// <summary>Leaves the colours, and notes in each pixel's alpha how strongly the next pass that paints once is to cover it.</summary>
    public bool NotesCover { get; init; }

    /// <summary>Covers each pixel once, as strongly as was noted there, however many layers the figure has.</summary>
    public bool Once { get; init; }
}
