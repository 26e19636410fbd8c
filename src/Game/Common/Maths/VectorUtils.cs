/*
 * Supplies the vector arithmetic that works per component or on the ground plane, as pure
 * functions that hold no state and return new values. Ground-plane conversions store z in the Y of
 * a Vector2. Access by axis is settled in the Vector3 overloads of GetComponent and WithComponent;
 * the Vector2 overloads and the axis vectors are built on these, so an axis that is not X, Y or Z
 * throws in all of them.
 */
namespace Talvik.Common.Maths;

/// <summary>Vectors on the ground plane (x and z, with y up) and their single components.</summary>
public static class VectorUtils
{
    /// <summary>
    /// Lengths up to and including this give zero from SafeNormalise, which avoids dividing by
    /// zero.
    /// </summary>
    private const float Shortest = 1e-5f;

    /// <summary>The unit vector, or zero for a vector that is too short to have a direction.</summary>
    public static Vector3 SafeNormalise(this Vector3 way) => way.Length() is > Shortest and var length ? way / length : Vector3.Zero;
    public static Vector2 SafeNormalise(this Vector2 way) => way.Length() is > Shortest and var length ? way / length : Vector2.Zero;

    /// <summary>
    /// Takes radians and starts at +x: 0 gives (1, 0), and a quarter turn gives about (0, 1).
    /// </summary>
    public static Vector2 UnitVector2(float radians) => new(MathF.Cos(radians), MathF.Sin(radians));

    /// <summary>0 points along +z, 90 along +x.</summary>
    public static Vector3 AngleToVector3XZ(float degrees)
    {
        float radians = degrees * MathUtils.Degrees2Radians;
        // Sine goes to x and cosine to z, so that 0 degrees gives (0, 0, 1) and 90 gives about (1,
        // 0, 0).
        return new Vector3(MathF.Sin(radians), 0, MathF.Cos(radians));
    }

    public static Vector2 ToVector2XZ(this Vector3 v) => new(v.X, v.Z);
    /// <summary>
    /// Y becomes z and the height becomes 0, so a round trip through ToVector2XZ loses the original
    /// height. ToVector3 keeps Y as y instead.
    /// </summary>
    public static Vector3 ToVector3XZ(this Vector2 v) => new(v.X, 0, v.Y);
    public static Vector3 ToVector3(this Vector2 v, float z = 0) => new(v, z);

    public static Vector3 WithX(this Vector3 v, float x) => v with { X = x };
    public static Vector3 WithY(this Vector3 v, float y) => v with { Y = y };
    public static Vector3 WithZ(this Vector3 v, float z) => v with { Z = z };
    public static Vector2 WithX(this Vector2 v, float x) => v with { X = x };
    public static Vector2 WithY(this Vector2 v, float y) => v with { Y = y };

    public static Vector3 Abs(this Vector3 v) => Vector3.Abs(v);
    public static Vector2 Abs(this Vector2 v) => Vector2.Abs(v);

    public static Vector3 Multiply(this Vector3 a, Vector3 b) => a * b;
    public static Vector2 Multiply(this Vector2 a, Vector2 b) => a * b;
    public static Vector3 Divide(this Vector3 a, Vector3 b) => a / b;
    public static Vector2 Divide(this Vector2 a, Vector2 b) => a / b;

    /// <summary>Mixes without ever leaving the range between the two.</summary>
    public static Vector3 Lerp(Vector3 from, Vector3 to, float fraction) => Vector3.Lerp(from, to, Math.Clamp(fraction, 0, 1));

    public static Vector2 Lerp(Vector2 from, Vector2 to, float fraction) => Vector2.Lerp(from, to, Math.Clamp(fraction, 0, 1));

    /// <summary>How far v lies on the way from a to b, from 0 to 1 for each component.</summary>
    public static Vector3 InverseLerp(Vector3 a, Vector3 b, Vector3 v) =>
        new(InverseLerp(a.X, b.X, v.X), InverseLerp(a.Y, b.Y, v.Y), InverseLerp(a.Z, b.Z, v.Z));

    public static Vector2 InverseLerp(Vector2 a, Vector2 b, Vector2 v) => new(InverseLerp(a.X, b.X, v.X), InverseLerp(a.Y, b.Y, v.Y));

    public static float MinComponent(this Vector3 v) => MathF.Min(MathF.Min(v.X, v.Y), v.Z);
    public static float MinComponent(this Vector2 v) => MathF.Min(v.X, v.Y);
    public static float MaxComponent(this Vector3 v) => MathF.Max(MathF.Max(v.X, v.Y), v.Z);
    public static float MaxComponent(this Vector2 v) => MathF.Max(v.X, v.Y);

    /// <summary>
    /// Positive when b lies counterclockwise from a, with x right and y up: (1, 0) and (0, 1) give
    /// 1. Swapping them flips the sign, and parallel vectors give 0.
    /// </summary>
    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    public static float GetComponent(this Vector3 v, Axis axis) => axis switch
    {
        Axis.X => v.X,
        Axis.Y => v.Y,
        Axis.Z => v.Z,
        _ => throw NoSingle(axis),
    };

    /// <summary>0 for z.</summary>
    public static float GetComponent(this Vector2 v, Axis axis) => v.ToVector3().GetComponent(axis);

    public static Vector3 WithComponent(this Vector3 v, float value, Axis axis) => axis switch
    {
        Axis.X => v with { X = value },
        Axis.Y => v with { Y = value },
        Axis.Z => v with { Z = value },
        _ => throw NoSingle(axis),
    };

    /// <summary>z changes nothing.</summary>
    public static Vector2 WithComponent(this Vector2 v, float value, Axis axis)
    {
        // The detour through three components lets z be written and then dropped, while an invalid
        // axis still throws.
        var changed = v.ToVector3().WithComponent(value, axis);
        return new Vector2(changed.X, changed.Y);
    }

    public static Vector3 GetAxis3(this Axis axis) => Vector3.Zero.WithComponent(1, axis);
    /// <summary>
    /// Z gives the zero vector here, not a unit vector.
    /// </summary>
    public static Vector2 GetAxis2(this Axis axis) => Vector2.Zero.WithComponent(1, axis);

    /// <summary>
    /// Equal ends give 0 rather than a division by zero. Descending ranges work too: from 20 to 10,
    /// 15 gives -5 / -10 = 0.5, and 25 is clamped to 0.
    /// </summary>
    private static float InverseLerp(float a, float b, float v) => a == b ? 0 : Math.Clamp((v - a) / (b - a), 0, 1);

    /// <summary>
    /// Only builds the exception; the switch arms throw it.
    /// </summary>
    private static ArgumentOutOfRangeException NoSingle(Axis axis) => new(nameof(axis), axis, "Exactly one axis is needed.");
}
