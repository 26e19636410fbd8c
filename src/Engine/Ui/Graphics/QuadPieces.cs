using Engine.Painting;
using Engine.Rendering;

namespace Engine.Ui;

/// <summary>Draws quads in ways that the painters do not know.</summary>
internal static class QuadPieces
{
    /// <summary>From the top to the right, in quarters, since only they are convex.</summary>
    public static void AddCake(DrawList list, in Quad quad, in Matrix3x2 placement, Rgba tint, Vector2 middle, float part)
    {
        for (float angle = 0, end = part * MathF.Tau; angle < end; angle += MathF.PI / 2)
        {
            var (fromSine, fromCosine) = MathF.SinCos(angle);
            var (toSine, toCosine) = MathF.SinCos(Math.Min(end, angle + MathF.PI / 2));
            Add(list, quad, placement, tint, false, middle, new Vector2(fromCosine, -fromSine), new Vector2(-toCosine, toSine));
        }
    }

    /// <summary>What lies on one side of two lines through a point.</summary>
    /// <param name="across">The quad's colours run from left to right instead of down.</param>
    public static void Add(DrawList list, in Quad quad, in Matrix3x2 placement, Rgba tint, bool across, Vector2 point = default,
        Vector2 from = default, Vector2 to = default)
    {
        var (top, bottom) = (quad.TopColour * tint, quad.BottomColour * tint);
        Span<DrawCorner> corners = stackalloc DrawCorner[10]; // four, and one more for each cut
        corners[0] = new DrawCorner(new(quad.Left, quad.Bottom), new(quad.U0, quad.V1), across ? top : bottom);
        corners[1] = new DrawCorner(new(quad.Right, quad.Bottom), new(quad.U1, quad.V1), bottom);
        corners[2] = new DrawCorner(new(quad.Right, quad.Top), new(quad.U1, quad.V0), across ? bottom : top);
        corners[3] = new DrawCorner(new(quad.Left, quad.Top), new(quad.U0, quad.V0), top);
        int count = Polygon.Cut(corners, 4, from, Vector2.Dot(point, from));
        count = Polygon.Cut(corners, count, to, Vector2.Dot(point, to));
        for (int i = 0; i < count; i++) corners[i] = corners[i] with { Position = Vector2.Transform(corners[i].Position, placement) };
        list.Add(quad.Page, corners, count);
    }
}
