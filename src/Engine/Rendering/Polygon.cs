namespace Engine.Rendering;

/// <summary>Cuts a convex polygon to an area, one side after the other.</summary>
internal static class Polygon
{
    /// <param name="corners">Has room for one more corner than there are for each side.</param>
    /// <returns>How many corners are left.</returns>
    public static int Cut(Span<DrawCorner> corners, int count, in Area area)
    {
        count = Cut(corners, count, new Vector2(1, 0), area.Left);
        count = Cut(corners, count, new Vector2(-1, 0), -area.Right);
        count = Cut(corners, count, new Vector2(0, 1), area.Bottom);
        return Cut(corners, count, new Vector2(0, -1), -area.Top);
    }

    /// <summary>Keeps what lies at least so far along the direction.</summary>
    public static int Cut(Span<DrawCorner> corners, int count, Vector2 direction, float least)
    {
        if (count == 0) return 0;
        Span<DrawCorner> kept = stackalloc DrawCorner[corners.Length];
        int left = 0;
        var previous = corners[count - 1];
        float before = Vector2.Dot(previous.Position, direction) - least;
        for (int i = 0; i < count; i++)
        {
            var corner = corners[i];
            float now = Vector2.Dot(corner.Position, direction) - least;
            if (now >= 0 != before >= 0) kept[left++] = DrawCorner.Mix(previous, corner, before / (before - now));
            if (now >= 0) kept[left++] = corner;
            (previous, before) = (corner, now);
        }
        kept[..left].CopyTo(corners);
        return left;
    }
}
