namespace Engine.Navigation;

/// <summary>Walking happens on the ground plane: world x and z as a pair.</summary>
internal static class Ground
{
    public static Vector2 Flat(this Vector3 point) => new(point.X, point.Z);

    public static Vector3 At(this Vector2 point, float height) => new(point.X, height, point.Y);

    /// <summary>Above 0 when b lies to the left of a, seen with z ahead and x to the right.</summary>
    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    public static Vector2 NearestOnLine(Vector2 point, Vector2 from, Vector2 to)
    {
        var along = to - from;
        float length = along.LengthSquared();
        return length == 0 ? from : from + along * Math.Clamp(Vector2.Dot(point - from, along) / length, 0, 1);
    }
}
