using Engine.Rendering;

namespace Engine.Ui;

/// <summary>An area in the own space of a piece of interface, so it may be turned and scaled on the screen.</summary>
internal readonly record struct Patch(UiRect Space, Area Area)
{
    public static Patch Of(UiRect rect)
    {
        var (min, max) = (rect.LocalMin, rect.LocalMin + rect.Size);
        return new Patch(rect, new Area(min.X, min.Y, max.X, max.Y));
    }

    /// <summary>The upright area that holds this patch in another space.</summary>
    public Area In(UiRect other)
    {
        Matrix4x4.Invert(other.World, out var back); // all that is seen has an area
        var way = Space.World * back;
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (float x in (ReadOnlySpan<float>)[Area.Left, Area.Right])
            foreach (float y in (ReadOnlySpan<float>)[Area.Bottom, Area.Top])
            {
                var corner = Vector2.Transform(new Vector2(x, y), way);
                (low, high) = (Vector2.Min(low, corner), Vector2.Max(high, corner));
            }
        return new Area(low.X, low.Y, high.X, high.Y);
    }

    /// <summary>How far this reaches out of another patch, across and upright, in the other's units.</summary>
    public Vector2 Beyond(in Patch other)
    {
        var (own, room) = (In(other.Space), other.Area);
        return new Vector2(Math.Max(room.Left - own.Left, own.Right - room.Right), Math.Max(room.Bottom - own.Bottom, own.Top - room.Top));
    }

    /// <summary>How deep the two reach into each other; negative if they are apart.</summary>
    public float DepthIn(in Patch other)
    {
        var there = In(other.Space).Shared(other.Area);
        if (there.IsEmpty) return Math.Min(there.Width, there.Height);
        var here = other.In(Space).Shared(Area);
        return Math.Min(Math.Min(there.Width, there.Height), Math.Min(here.Width, here.Height));
    }
}
