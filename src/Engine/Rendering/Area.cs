namespace Engine.Rendering;

/// <summary>An upright rectangle. On the screen it counts pixels from the bottom left, y up.</summary>
public readonly record struct Area(float Left, float Bottom, float Right, float Top)
{
    public static Area Around(Vector2 middle, Vector2 half) => new(middle.X - half.X, middle.Y - half.Y, middle.X + half.X, middle.Y + half.Y);

    public float Width => Right - Left;
    public float Height => Top - Bottom;
    public bool IsEmpty => Right <= Left || Top <= Bottom;
    public Vector2 Middle => new((Left + Right) / 2, (Bottom + Top) / 2);

    public bool Contains(Vector2 point) => point.X >= Left && point.X < Right && point.Y >= Bottom && point.Y < Top;

    /// <summary>What both share; empty if they are apart.</summary>
    public Area Shared(in Area other) =>
        new(MathF.Max(Left, other.Left), MathF.Max(Bottom, other.Bottom), MathF.Min(Right, other.Right), MathF.Min(Top, other.Top));
}
