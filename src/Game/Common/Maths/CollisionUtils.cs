namespace Talvik.Common.Maths;

public static class CollisionUtils
{
    /// <summary>Where a line without ends meets a plane. None when it runs alongside.</summary>
    public static Vector3? IntersectionLinePlane(Vector3 lineDirection, Vector3 pointInLine, Vector3 planeNormal, Vector3 pointInPlane)
    {
        float towards = Vector3.Dot(lineDirection, planeNormal);
        if (towards == 0) return null;
        return pointInLine + Vector3.Dot(pointInPlane - pointInLine, planeNormal) / towards * lineDirection;
    }
}
