namespace Engine.Painting.Surfaces;

/// <summary>Lengths of a style in whole pixels of the real screen, so that every straight edge is crisp.</summary>
internal readonly struct SurfaceSize
{
    /// <summary>
    /// Pixels of height that are painted of a plain surface at most. A list's ground can be higher than a page of the atlas.
    /// </summary>
    private const int Highest = 1024;

    public SurfaceSize(SurfaceStyle style, StateStyle states, SurfaceState state, int width, int height, float scale, float press)
    {
        bool isPlain = style is { Dashes: null, Rays: 0, Dots.A: 0 };
        Height = isPlain && style.Shape == SurfaceShape.Round && style.Face.Top == style.Face.Bottom ? Math.Min(height, Highest) : height;
        (AddedHeight, Scale) = (height - Height, scale);
        Line = Whole(style.Line);
        Drop = style.Lip > 0 ? (int)MathF.Round(states.PressDepth * scale * press) : 0;
        Lip = Math.Max(0, Whole(style.Lip) - Drop);
        CutEdge = Whole(style.Edge);
        Edge = state == SurfaceState.Hover ? Math.Max(CutEdge, Whole(states.HoverEdge)) : CutEdge;
        Shadow = state == SurfaceState.Disabled ? 0 : (int)MathF.Round(Whole(style.Shadow) * (1 - press));
        Pad = Edge + 1;
        PadBelow = Math.Max(Edge, CutEdge + Shadow) + 1;
        End = (int)MathF.Ceiling(Math.Max(FixedEnd(style), Outlines.FixedEnd(style.Shape)) * scale) + Line + 2;
        IsStretched = isPlain && width > End * 2
            && style.Shape is not (SurfaceShape.Burst or SurfaceShape.PointerDown or SurfaceShape.PointerUp);
        Width = IsStretched ? End * 2 + 1 : width;

        int Whole(float length) => length > 0 ? Math.Max(1, (int)MathF.Round(length * scale)) : 0;
        float FixedEnd(SurfaceStyle style) => style.Sweep.A > 0 ? SurfacePicture.SweepEnd
            : Math.Min(Math.Max(style.Corner, style.Corners?.Max() ?? 0), height / scale / 2);
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Pixels by which the middle row is stretched.</summary>
    public int AddedHeight { get; }

    public float Scale { get; }

    public int Line { get; }

    public int Drop { get; }

    public int Lip { get; }

    /// <summary>The surface's own edge, which throws the shadow.</summary>
    public int CutEdge { get; }

    /// <summary>The edge as it is now; hovering may widen it.</summary>
    public int Edge { get; }

    public int Shadow { get; }

    /// <summary>Room around the rectangle for edges and shadow, with one clear pixel for turned surfaces.</summary>
    public int Pad { get; }

    public int PadBelow { get; }

    /// <summary>How much of the left and right stays as it is; the column between them is stretched.</summary>
    public int End { get; }

    public bool IsStretched { get; }
}
