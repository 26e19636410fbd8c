using System.Runtime.Intrinsics;

namespace Engine.Figures.Light;

/// <summary>Eight rays that start at one point and are followed together.</summary>
public readonly struct RayPacket
{
    public const int Count = 8;

    public readonly Vector256<float> X, Y, Z, Length;

    public RayPacket(Vector256<float> x, Vector256<float> y, Vector256<float> z, Vector256<float> length) =>
        (X, Y, Z, Length) = (x, y, z, length);

    public RayPacket(ReadOnlySpan<Vector3> ways, float length)
    {
        Span<float> x = stackalloc float[Count], y = stackalloc float[Count], z = stackalloc float[Count];
        for (int i = 0; i < Count; i++) (x[i], y[i], z[i]) = (ways[i].X, ways[i].Y, ways[i].Z);
        (X, Y, Z, Length) = (Vector256.Create<float>(x), Vector256.Create<float>(y), Vector256.Create<float>(z), Vector256.Create(length));
    }

    /// <summary>The same directions where x, y and z point along the given ones.</summary>
    public RayPacket Turned(Vector3 x, Vector3 y, Vector3 z, float length) =>
        new(X * x.X + Y * y.X + Z * z.X, X * x.Y + Y * y.Y + Z * z.Y, X * x.Z + Y * y.Z + Z * z.Z, Vector256.Create(length));
}
