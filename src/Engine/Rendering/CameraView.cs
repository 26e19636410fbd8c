using Engine.Objects;

namespace Engine.Rendering;

/// <summary>
/// An eye in the world and the part of the screen that it fills. Works without a window.
/// The world is left-handed (x right, y up, z ahead), the graphics card right-handed: <see cref="ToClip"/> mirrors, once and for all.
/// </summary>
public sealed class CameraView
{
    public Vector3 Eye { get; set; }

    /// <summary>Without a turn the eye looks along +z.</summary>
    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    /// <summary>Degrees between the lower and the upper edge of the picture.</summary>
    public float FieldOfView { get; set; } = 33;

    /// <summary>With a value things keep their size at any distance: so many metres fit between the lower and the upper edge.</summary>
    public float? OrthographicHeight { get; set; }

    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 120;

    /// <summary>The part of the window that the view fills, in pixels from the bottom left.</summary>
    public Area Viewport { get; set; } = new(0, 0, 1280, 720);

    /// <summary>What this eye sees.</summary>
    public LayerMask Layers { get; set; } = LayerMask.All;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public float Aspect => Viewport.IsEmpty ? 1 : Viewport.Width / Viewport.Height;

    /// <summary>Half the height of what is seen: at distance 1, or at any distance for an orthographic eye.</summary>
    public float HalfHeight => OrthographicHeight / 2 ?? HalfHeightOf(FieldOfView);

    /// <summary>
    /// Takes a point of the world to the card's own space: x and y run from -1 to 1 across the viewport, w is the distance ahead.
    /// </summary>
    public Matrix4x4 ToClip => LookAlong(Eye, Right, Up, Forward) * Projection;

    /// <summary>Half the height of what an eye sees at distance 1.</summary>
    /// <param name="fieldOfView">In degrees.</param>
    public static float HalfHeightOf(float fieldOfView) => MathF.Tan(float.DegreesToRadians(fieldOfView) / 2);

    /// <summary>The field of view, in degrees, in which an eye sees twice this height at distance 1.</summary>
    public static float FieldOfViewFor(float halfHeight) => 2 * float.RadiansToDegrees(MathF.Atan(halfHeight));

    /// <summary>x and y in pixels from the bottom left; z is the distance ahead, negative behind the eye.</summary>
    public Vector3 ToScreen(Vector3 point)
    {
        var seen = Vector3.Transform(point - Eye, Quaternion.Conjugate(Rotation));
        float depth = OrthographicHeight == null ? seen.Z : 1;
        float pixels = Viewport.Height / 2 / HalfHeight * (MathF.Abs(depth) < 1e-6f ? 1e6f : 1 / depth); // for a metre
        return new Vector3(Viewport.Middle + new Vector2(seen.X, seen.Y) * pixels, seen.Z);
    }

    /// <param name="pixel">Counted from the bottom left of the screen.</param>
    public ViewRay ToRay(Vector2 pixel)
    {
        float x = ((pixel.X - Viewport.Left) / Viewport.Width * 2 - 1) * HalfHeight * Aspect;
        float y = ((pixel.Y - Viewport.Bottom) / Viewport.Height * 2 - 1) * HalfHeight;
        return OrthographicHeight == null
            ? new ViewRay(Eye, Vector3.Normalize(Forward + Right * x + Up * y))
            : new ViewRay(Eye + Right * x + Up * y, Forward);
    }

    /// <summary>The world as seen from a point: x right, y up and, mirrored for the graphics card, z towards the eye.</summary>
    public static Matrix4x4 LookAlong(Vector3 eye, Vector3 right, Vector3 up, Vector3 forward) => new(
        right.X, up.X, -forward.X, 0,
        right.Y, up.Y, -forward.Y, 0,
        right.Z, up.Z, -forward.Z, 0,
        -Vector3.Dot(right, eye), -Vector3.Dot(up, eye), Vector3.Dot(forward, eye), 1);

    private Matrix4x4 Projection
    {
        get
        {
            float scale = 1 / HalfHeight, depth = Far - Near;
            return OrthographicHeight == null
                ? new Matrix4x4(scale / Aspect, 0, 0, 0, 0, scale, 0, 0, 0, 0, -(Far + Near) / depth, -1, 0, 0, -2 * Far * Near / depth, 0)
                : new Matrix4x4(scale / Aspect, 0, 0, 0, 0, scale, 0, 0, 0, 0, -2 / depth, 0, 0, 0, -(Far + Near) / depth, 1);
        }
    }
}
