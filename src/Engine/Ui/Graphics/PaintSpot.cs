using Engine.Painting;
using Engine.Painting.Surfaces;

namespace Engine.Ui;

/// <summary>Where and how a graphic paints itself.</summary>
/// <param name="Corner">The lower left of its rectangle in pixels.</param>
/// <param name="Size">Width and height of the rectangle in pixels.</param>
/// <param name="Scale">Pixels for each unit.</param>
internal readonly record struct PaintSpot(PaintBox Box, QuadList Into, Vector2 Corner, Vector2 Size, float Scale)
{
    /// <summary>The state of the control that this surface belongs to.</summary>
    public SurfaceState State { get; init; }

    /// <summary>How far that is down, from 0 to 1.</summary>
    public float Press { get; init; }

    /// <summary>It belongs to a control that is disabled.</summary>
    public bool IsGrey { get; init; }

    public int PixelWidth => (int)MathF.Round(Size.X);
    public int PixelHeight => (int)MathF.Round(Size.Y);
}
