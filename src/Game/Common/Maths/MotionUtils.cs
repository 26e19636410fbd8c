using Engine.Objects;

namespace Talvik.Common.Maths;

/// <summary>Steps towards a position or a rotation, which never overshoot.</summary>
public static class MotionUtils
{
    /// <param name="step">Below 0 it leads away.</param>
    public static Vector3 MoveTowards(this Vector3 from, Vector3 to, float step)
    {
        float distance = Vector3.Distance(from, to);
        return distance == 0 || (step >= 0 && distance <= step) ? to : from + (to - from) * (step / distance);
    }

    /// <summary>Turns to face a position at once, and stays upright.</summary>
    public static void FaceUpright(this Transform transform, Vector3 place) => transform.LookAt(place.WithY(transform.Position.Y));

    public static Quaternion RotateTowards(this Quaternion from, Quaternion to, float degrees)
    {
        float angle = 2 * MathF.Acos(MathF.Min(MathF.Abs(Quaternion.Dot(from, to)), 1)) * MathUtils.Radians2Degrees;
        return angle <= degrees ? to : Quaternion.Slerp(from, to, degrees / angle);
    }
}
