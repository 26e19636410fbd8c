using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Engine.Figures.Light;

/// <summary>Tells quickly whether rays meet a triangle of a figure: boxes in boxes, eight rays at a time.</summary>
public sealed class RayTree
{
    private const int DeepestStack = 64;
    private const float Blocked = -1;

    private readonly TreeBox[] _boxes;
    private readonly Triangle[] _triangles;

    /// <param name="Across">The cross product of the second side and the first.</param>
    private readonly record struct Triangle(Vector3 Corner, Vector3 Side1, Vector3 Side2, Vector3 Across);

    public RayTree(Figure figure)
    {
        var corners = new Vector3[figure.Corners.Count];
        for (int i = 0; i < corners.Length; i++) corners[i] = figure.Vertices[figure.Corners[i]].Position;
        (_boxes, int[] order) = TreeGrower.Grow(corners);
        _triangles = new Triangle[order.Length];
        for (int i = 0; i < order.Length; i++)
        {
            Vector3 corner = corners[order[i] * 3], side1 = corners[order[i] * 3 + 1] - corner, side2 = corners[order[i] * 3 + 2] - corner;
            _triangles[i] = new Triangle(corner, side1, side2, Vector3.Cross(side2, side1));
        }
    }

    /// <summary>One bit for every ray that meets nothing on its length.</summary>
    [SkipLocalsInit, MethodImpl(MethodImplOptions.AggressiveOptimization)] // millions of calls in the first second: no time to warm up
    public uint Free(Vector3 from, in RayPacket rays)
    {
        Vector256<float> length = rays.Length, inverseX = Inverse(rays.X), inverseY = Inverse(rays.Y), inverseZ = Inverse(rays.Z);
        Span<int> open = stackalloc int[DeepestStack];
        int count = 0;
        if (_triangles.Length > 0) open[count++] = 0;
        while (count > 0)
        {
            ref readonly var box = ref _boxes[open[--count]];
            Vector3 low = box.Low - from, high = box.High - from;
            Vector256<float> x0 = inverseX * low.X, x1 = inverseX * high.X, y0 = inverseY * low.Y, y1 = inverseY * high.Y,
                z0 = inverseZ * low.Z, z1 = inverseZ * high.Z;
            var enter = Largest(Largest(Smallest(x0, x1), Smallest(y0, y1)), Largest(Smallest(z0, z1), Vector256<float>.Zero));
            var leave = Smallest(Smallest(Largest(x0, x1), Largest(y0, y1)), Smallest(Largest(z0, z1), length));
            if (!Vector256.LessThanOrEqualAny(enter, leave)) continue;
            if (box.Triangles == 0)
            {
                open[count++] = box.First;
                open[count++] = box.First + 1;
                continue;
            }
            for (int i = box.First; i < box.First + box.Triangles; i++)
                length = Vector256.ConditionalSelect(Hits(_triangles[i], from, rays, length), Vector256.Create(Blocked), length);
            if (Vector256.LessThanAll(length, Vector256<float>.Zero)) return 0;
        }
        return Vector256.GreaterThanOrEqual(length, Vector256<float>.Zero).ExtractMostSignificantBits();
    }

    /// <summary>Where a ray crosses the triangle's plane, all values times the determinant, which spares the division.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<float> Hits(in Triangle triangle, Vector3 from, in RayPacket rays, Vector256<float> length)
    {
        const float Nearest = 1e-4f, Flattest = 1e-12f;
        var start = from - triangle.Corner;
        Vector3 along1 = Vector3.Cross(triangle.Side2, start), along2 = Vector3.Cross(start, triangle.Side1);
        var determinant = Dot(rays, triangle.Across);
        var sign = determinant & Vector256.Create(-0f);
        determinant ^= sign;
        Vector256<float> u = Dot(rays, along1) ^ sign, v = Dot(rays, along2) ^ sign,
            distance = Vector256.Create(Vector3.Dot(triangle.Side2, along2)) ^ sign;
        return Vector256.GreaterThanOrEqual(Smallest(u, v), Vector256<float>.Zero) & Vector256.LessThanOrEqual(u + v, determinant)
            & Vector256.GreaterThan(distance, determinant * Nearest) & Vector256.LessThan(distance, determinant * length)
            & Vector256.GreaterThan(determinant, Vector256.Create(Flattest));
    }

    private static Vector256<float> Dot(in RayPacket rays, Vector3 v) => rays.X * v.X + rays.Y * v.Y + rays.Z * v.Z;

    /// <summary>A ray along an axis must not divide by zero.</summary>
    private static Vector256<float> Inverse(Vector256<float> way) =>
        Vector256<float>.One / Vector256.ConditionalSelect(Vector256.Equals(way, Vector256<float>.Zero), Vector256.Create(1e-9f), way);

    // the native forms need not treat NaN and -0 specially, which is several times faster
    private static Vector256<float> Smallest(Vector256<float> a, Vector256<float> b) => Vector256.MinNative(a, b);
    private static Vector256<float> Largest(Vector256<float> a, Vector256<float> b) => Vector256.MaxNative(a, b);
}
