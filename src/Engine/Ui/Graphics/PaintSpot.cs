using Engine.Painting;
using Engine.Painting.Surfaces;

namespace Engine.Ui;

/// <summary>Where and how a graphic paints itself.</summary>
/// <param name="Corner">The lower left of its rectangle in pixels.</param>
/// <param name="Size">Of the rectangle in pixels.</param>
/// <param name="Scale">Pixels for each unit.</param>
/// <param name="State">Of the control that it belongs to.</param>
/// <param name="Press">How far a button is down, from 0 to 1.</param>
internal readonly record struct PaintSpot(PaintBox Box, QuadList Into, Vector2 Corner, Vector2 Size, float Scale, SurfaceState State, float Press)
{
    public int PixelWidth => (int)MathF.Round(Size.X);
    public int PixelHeight => (int)MathF.Round(Size.Y);
}
