namespace Engine.Figures.Light;

/// <summary>Rays spread evenly over a half ball around z, more of them near its top.</summary>
public static class Dome
{
    private const int Count = 40;

    public static readonly Vector3[] Rays = [.. Enumerable.Range(0, Count).Select(Ray)];

    /// <summary>The same in packets. Neighbours are together, since they meet the same boxes.</summary>
    public static readonly RayPacket[] Packets =
        [.. Rays.OrderBy(ray => MathF.Atan2(ray.Y, ray.X)).Chunk(RayPacket.Count).Select(rays => new RayPacket(rays, 1))];

    private static Vector3 Ray(int i)
    {
        float u = (i + 0.5f) / Count, around = i * 2.399963f, width = MathF.Sqrt(u);
        return new Vector3(width * MathF.Cos(around), width * MathF.Sin(around), MathF.Sqrt(1 - u));
    }

    /// <summary>Two directions that stand upright on the given one and on each other.</summary>
    public static (Vector3 Side, Vector3 Up) Frame(Vector3 normal)
    {
        var side = Vector3.Normalize(Vector3.Cross(MathF.Abs(normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX, normal));
        return (side, Vector3.Cross(normal, side));
    }
}
