namespace Engine.Physics;

/// <summary>
/// A body in the world at one moment: a box with a rounded skin. A sphere is a point with a skin, a capsule is a line with one,
/// so one sum serves all of them.
/// </summary>
internal readonly struct Shape
{
    private const int Halvings = 24;

    /// <summary>Rounding never puts a point quite exactly onto a surface.</summary>
    private const float Slack = 0.0005f;

    private readonly Vector3 _x, _y, _z, _half;

    /// <param name="scale">That of the world matrix, which most need to know before.</param>
    /// <param name="half">Half the size of the box in the object's own space, without the skin.</param>
    public Shape(in Matrix4x4 world, Vector3 scale, Vector3 center, Vector3 half, float skin)
    {
        _x = Axis(world.M11, world.M12, world.M13, scale.X);
        _y = Axis(world.M21, world.M22, world.M23, scale.Y);
        _z = Axis(world.M31, world.M32, world.M33, scale.Z);
        _half = half * scale;
        Skin = skin;
        Middle = Vector3.Transform(center, world);
        Reach = Vector3.Abs(_x) * _half.X + Vector3.Abs(_y) * _half.Y + Vector3.Abs(_z) * _half.Z + new Vector3(skin);
    }

    public Vector3 Middle { get; }
    public float Skin { get; }

    /// <summary>Half the size of the upright box around it.</summary>
    public Vector3 Reach { get; }

    public static Vector3 ScaleOf(in Matrix4x4 world) => new(
        new Vector3(world.M11, world.M12, world.M13).Length(),
        new Vector3(world.M21, world.M22, world.M23).Length(),
        new Vector3(world.M31, world.M32, world.M33).Length());

    /// <summary>How far a point is from the surface; 0 or less inside.</summary>
    public float Distance(Vector3 point) => Vector3.Distance(point, Nearest(point)) - Skin;

    public bool Contains(Vector3 point) => Distance(point) <= Slack;

    /// <summary>The nearest point below the skin.</summary>
    public Vector3 Nearest(Vector3 point)
    {
        var offset = point - Middle;
        return Middle
            + _x * Math.Clamp(Vector3.Dot(offset, _x), -_half.X, _half.X)
            + _y * Math.Clamp(Vector3.Dot(offset, _y), -_half.Y, _half.Y)
            + _z * Math.Clamp(Vector3.Dot(offset, _z), -_half.Z, _half.Z);
    }

    /// <summary>
    /// The share of the line after which it is nearest. On its way the distance first falls, then rises: halving finds the turn.
    /// </summary>
    public float NearestOnLine(Vector3 from, Vector3 along)
    {
        if (Rise(from, along) >= 0) return 0;
        if (Rise(from + along, along) <= 0) return 1;
        float low = 0, high = 1;
        for (int i = 0; i < Halvings; i++)
        {
            float middle = (low + high) / 2, rise = Rise(from + along * middle, along);
            if (rise == 0) return middle;
            if (rise > 0) high = middle;
            else low = middle;
        }
        return low;
    }

    public bool Touches(in Shape other)
    {
        if (other.IsPoint) return Distance(other.Middle) <= other.Skin;
        if (!IsBox) return other.Touches(Line(), Skin);
        if (!other.IsBox) return Touches(other.Line(), other.Skin);
        return !IsApartAlongSides(other) && !other.IsApartAlongSides(this) && !IsApartAcrossEdges(other);
    }

    private bool IsPoint => _half == Vector3.Zero;

    private bool IsBox => _half.X > 0 || _half.Z > 0;

    private (Vector3 From, Vector3 Along) Line() => (Middle - _y * _half.Y, _y * _half.Y * 2);

    private bool Touches((Vector3 From, Vector3 Along) line, float skin) =>
        Distance(line.From + line.Along * NearestOnLine(line.From, line.Along)) <= skin;

    private float Rise(Vector3 point, Vector3 along) => Vector3.Dot(point - Nearest(point), along);

    private bool IsApartAlongSides(in Shape other) => IsApart(other, _x) || IsApart(other, _y) || IsApart(other, _z);

    private bool IsApartAcrossEdges(in Shape other) =>
        IsApartAcross(other, _x) || IsApartAcross(other, _y) || IsApartAcross(other, _z);

    private bool IsApartAcross(in Shape other, Vector3 edge) =>
        IsApart(other, Vector3.Cross(edge, other._x)) || IsApart(other, Vector3.Cross(edge, other._y))
            || IsApart(other, Vector3.Cross(edge, other._z));

    /// <summary>Seen along the axis there is a gap between the two boxes.</summary>
    private bool IsApart(in Shape other, Vector3 axis) =>
        axis.LengthSquared() > 1e-6f && MathF.Abs(Vector3.Dot(other.Middle - Middle, axis)) > Extent(axis) + other.Extent(axis);

    private float Extent(Vector3 axis) =>
        MathF.Abs(Vector3.Dot(_x, axis)) * _half.X + MathF.Abs(Vector3.Dot(_y, axis)) * _half.Y
            + MathF.Abs(Vector3.Dot(_z, axis)) * _half.Z;

    private static Vector3 Axis(float x, float y, float z, float length) => length > 0 ? new Vector3(x, y, z) / length : Vector3.Zero;
}
