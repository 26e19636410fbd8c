/*
 * Builds the path for a surface's shape inside a box that the caller has already inset by half the
 * line. Create chooses the builder; straight-edged shapes end in Polygon, while Round serves plain
 * surfaces and also cuts the opening of Hole. Every path is new and belongs to the caller, who
 * must dispose it.
 */
using SkiaSharp;

namespace Engine.Painting.Surfaces;

/// <summary>The shapes of surfaces, each along the middle of its line.</summary>
internal static class Outlines
{
    /// <summary>
    /// Lengths before scaling: Create multiplies them by the scale, FixedEnd returns them as they
    /// are.
    /// </summary>
    private const float TornBy = 8;
    private const float LeansBy = 18;
    private const int BurstPoints = 18;

    /// <summary>How much of each end must not be stretched.</summary>
    public static float FixedEnd(SurfaceShape shape) => shape switch
    {
        SurfaceShape.Tape => TornBy,
        SurfaceShape.Slant => LeansBy,
        _ => 0,
    };

    /// <summary>
    /// Corners are already in real pixels and are read by Hole and Round alone.
    /// </summary>
    public static SKPath Create(SurfaceShape shape, SKRect box, ReadOnlySpan<float> corners, float scale) => shape switch
    {
        SurfaceShape.Tape => Tape(box, TornBy * scale),
        SurfaceShape.Slant => Polygon([new(box.Left + LeansBy * scale, box.Top), new(box.Right, box.Top),
            new(box.Right - LeansBy * scale, box.Bottom), new(box.Left, box.Bottom)]),
        SurfaceShape.Burst => Burst(box),
        SurfaceShape.PointerDown => Polygon([new(box.Left, box.Top), new(box.MidX, box.Bottom), new(box.Right, box.Top)]),
        SurfaceShape.PointerUp => Polygon([new(box.Left, box.Bottom), new(box.MidX, box.Top), new(box.Right, box.Bottom)]),
        SurfaceShape.Hole => Hole(box, corners),
        _ => Round(box, corners),
    };

    /// <summary>
    /// Needs four radii, in the order upper left, upper right, lower right, lower left.
    /// </summary>
    public static SKPath Round(SKRect box, ReadOnlySpan<float> corners)
    {
        using var round = new SKRoundRect();
        SKPoint[] radii = [new(corners[0], corners[0]), new(corners[1], corners[1]), new(corners[2], corners[2]),
            new(corners[3], corners[3])];
        round.SetRectRadii(box, radii);
        using var path = new SKPathBuilder();
        path.AddRoundRect(round);
        return path.Detach();
    }

    private static SKPath Hole(SKRect box, ReadOnlySpan<float> corners)
    {
        using var hole = Round(box, corners);
        // With even-odd filling, what lies in both box and rounding counts as outside, so a fill
        // covers just the spots between the box's corners and the rounding.
        using var path = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        path.AddRect(box);
        path.AddPath(hole);
        return path.Detach();
    }

    private static SKPath Tape(SKRect box, float tear)
    {
        var points = new SKPoint[10];
        for (int i = 0; i < 5; i++)
        {
            float inwards = i % 2 == 0 ? tear : 0;
            float y = box.Top + box.Height * i / 4;
            // Index i runs down the left side and 9 - i up the right, so the outline does not
            // cross itself. Even points lie inwards by the tear, odd ones on the box.
            points[i] = new SKPoint(box.Left + inwards, y);
            points[9 - i] = new SKPoint(box.Right - inwards, y);
        }
        return Polygon(points);
    }

    private static SKPath Burst(SKRect box)
    {
        var points = new SKPoint[BurstPoints * 2];
        for (int i = 0; i < points.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / points.Length);
            // Points are 10 degrees apart, starting straight up. In a box 100 wide and high, tips
            // lie 48 from the middle and notches 37.5, so tips stay 2 inside the box.
            float reach = i % 2 == 0 ? 0.48f : 0.375f;
            points[i] = new SKPoint(box.MidX + sin * reach * box.Width, box.MidY - cos * reach * box.Height);
        }
        return Polygon(points);
    }

    private static SKPath Polygon(ReadOnlySpan<SKPoint> points)
    {
        using var path = new SKPathBuilder();
        path.AddPoly(points, true);
        return path.Detach();
    }
}
