using Engine.Rendering;

namespace Engine.Desktop.Drawing;

/// <summary>What a camera can see, for leaving out the rest.</summary>
internal readonly struct Sight(CameraView camera)
{
    private readonly Vector3 _eye = camera.Eye, _forward = camera.Forward, _right = camera.Right, _up = camera.Up;
    private readonly float _near = camera.Near, _far = camera.Far;
    private readonly bool _isOrthographic = camera.OrthographicHeight != null;
    private readonly Vector2 _half = new Vector2(camera.Aspect, 1) * camera.HalfHeight;

    public float Distance(Vector3 point) => Vector3.Dot(point - _eye, _forward);

    /// <summary>Whether any part of the ball may be in the picture.</summary>
    public bool Meets(Vector3 middle, float radius)
    {
        var way = middle - _eye;
        float ahead = Vector3.Dot(way, _forward);
        if (ahead < _near - radius || ahead > _far + radius) return false;
        return Meets(Vector3.Dot(way, _right), ahead, _half.X, radius) && Meets(Vector3.Dot(way, _up), ahead, _half.Y, radius);
    }

    private bool Meets(float aside, float ahead, float half, float radius) => _isOrthographic
        ? MathF.Abs(aside) < half + radius
        : MathF.Abs(aside) - half * ahead < radius * MathF.Sqrt(1 + half * half); // distance to the slanted side
}
