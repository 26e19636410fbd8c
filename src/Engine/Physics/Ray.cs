namespace Engine.Physics;

/// <summary>Finds where a ray enters a body.</summary>
internal static class Ray
{
    private const int Halvings = 24;

    /// <param name="direction">A vector of length 1.</param>
    public static bool Hits(Collider collider, Vector3 from, Vector3 direction, float length, out RayHit hit)
    {
        hit = default;
        var shape = collider.Measure();
        float beside = Math.Clamp(Vector3.Dot(shape.Middle - from, direction), 0, length);
        if (Vector3.Distance(from + direction * beside, shape.Middle) > shape.Reach.Length()) return false;

        float outside = 0, inside = length * shape.NearestOnLine(from, direction * length);
        if (shape.Contains(from) || !shape.Contains(from + direction * inside)) return false;
        for (int i = 0; i < Halvings; i++)
        {
            float middle = (outside + inside) / 2;
            if (shape.Contains(from + direction * middle)) inside = middle;
            else outside = middle;
        }
        var before = from + direction * (outside - 0.001f); // on the surface itself there is no telling where outside is
        hit = new RayHit(collider, from + direction * outside, Vector3.Normalize(before - shape.Nearest(before)), outside);
        return true;
    }
}
