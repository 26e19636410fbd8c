using Engine.Cameras;
using Engine.Rendering;
using Talvik.Common.Maths;

namespace Talvik.Presentation.Cameras;

/// <summary>This half lets the view run ahead of a direction.</summary>
public sealed partial class CameraVirtualEncounter
{
    private const float Parallel = 1e-5f;

    private Vector3 _defaultOffset, _lastLookAheadOffset;
    private Vector3? _lastCenterPoint;
    private bool _collectedCameraDefaults;

    /// <summary>Shifts the view towards a direction on the screen.</summary>
    /// <param name="magnitude">1 goes as far as the configuration allows.</param>
    public void SetLookAhead(Vector2 direction, float magnitude, MainCamera camera)
    {
        float angle = direction == Vector2.Zero ? 0 : MathF.Atan2(direction.Y, direction.X) / MathUtils.Degrees2Radians;
        _lastLookAheadOffset = GetLookAheadCameraOffset(angle, magnitude, out _lastCenterPoint, camera) ?? Vector3.Zero;
        if (Camera != null && _collectedCameraDefaults) Camera.Offset = _defaultOffset + _lastLookAheadOffset;
    }

    /// <summary>The look-ahead as an offset on the floor, or none when the camera sees no floor.</summary>
    /// <param name="angle">Degrees on the screen: 0 to the right, 90 up.</param>
    /// <param name="centre">Where the camera looks now.</param>
    public Vector3? GetLookAheadCameraOffset(float angle, float strength, out Vector3? centre, MainCamera? camera)
    {
        centre = null;
        if (camera == null || _focusNode == null) return null;
        CollectCameraDefaults();
        var view = camera.View;
        float floor = _focusNode.Position.Y + _defaultOffset.Y;
        centre = MeetFloor(view.Eye, view.Forward, floor);
        var at = GetLookAheadCoordinates(angle, strength);
        if (!_configuration.LookAheadProjected) return Span(view, centre, floor, MathF.Abs(strength), (at + Vector2.One) / 2);
        var aside = at.X == 0 ? Vector3.Zero : Span(view, centre, floor, MathF.Abs(at.X), new Vector2(at.X > 0 ? 1 : 0, 0.5f));
        var ahead = at.Y == 0 ? Vector3.Zero : Span(view, centre, floor, MathF.Abs(at.Y), new Vector2(0.5f, at.Y > 0 ? 1 : 0));
        return aside + ahead;
    }

    public void CollectCameraDefaults()
    {
        if (!_collectedCameraDefaults) ResetCameraDefaults();
    }

    public void ResetCameraDefaults() => (_collectedCameraDefaults, _defaultOffset) = (true, Camera?.Offset ?? Vector3.Zero);

    /// <summary>A point of the outline in which the view may run ahead: 1 is the edge of the picture.</summary>
    public Vector2 GetLookAheadCoordinates(float angle, float strength)
    {
        var round = new Vector2(MathF.Cos(angle * MathUtils.Degrees2Radians), MathF.Sin(angle * MathUtils.Degrees2Radians));
        var at = strength * (_configuration.LookAheadShape switch
        {
            LookAheadShape.Rectangle => round / MathF.Max(MathF.Abs(round.X), MathF.Abs(round.Y)),
            LookAheadShape.Rhombus => RhombusShape(angle),
            _ => round,
        });
        var (left, right, bottom, top) = (_configuration.LookAheadLeftMax, _configuration.LookAheadRightMax,
            _configuration.LookAheadBottomMax, _configuration.LookAheadTopMax);
        return _configuration.LookAheadShape == LookAheadShape.Ellipse
            ? at * new Vector2(float.Lerp(left, right, Math.Clamp((at.X + 1) / 2, 0, 1)),
                float.Lerp(bottom, top, Math.Clamp((at.Y + 1) / 2, 0, 1)))
            : at * new Vector2(at.X >= 0 ? right : left, at.Y >= 0 ? top : bottom);
    }

    /// <summary>A point of the square that stands on its tip, moving evenly along each edge.</summary>
    public static Vector2 RhombusShape(float angle)
    {
        float turn = (angle % 360 + 360) % 360;
        float quarter = turn % 90 / 90;
        return (int)(turn / 90) switch
        {
            0 => new Vector2(1 - quarter, quarter),
            1 => new Vector2(-quarter, 1 - quarter),
            2 => new Vector2(quarter - 1, -quarter),
            _ => new Vector2(quarter, quarter - 1),
        };
    }

    /// <summary>Where in the picture the view would be without running ahead, from -1 to 1.</summary>
    private Vector2 LookAheadCentre(CameraView view) => _lastLookAheadOffset == Vector3.Zero ? Vector2.Zero
        : Seen(view, (_lastCenterPoint ?? Vector3.Zero) + _defaultOffset - _lastLookAheadOffset);

    /// <summary>From where the camera looks to where it would look if it turned this far towards a point of the picture.</summary>
    private static Vector3? Span(CameraView view, Vector3? centre, float floor, float strength, Vector2 point)
    {
        var ray = view.ToRay(new Vector2(view.Viewport.Left + point.X * view.Viewport.Width,
            view.Viewport.Bottom + point.Y * view.Viewport.Height));
        return MeetFloor(view.Eye, Turn(view.Forward, ray.Direction, strength), floor) - centre;
    }

    private static Vector3 Turn(Vector3 from, Vector3 to, float share)
    {
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(from, to), -1, 1));
        return angle < Parallel
            ? from
            : Vector3.Normalize((from * MathF.Sin((1 - share) * angle) + to * MathF.Sin(share * angle)) / MathF.Sin(angle));
    }

    private static Vector3? MeetFloor(Vector3 eye, Vector3 way, float floor) =>
        CollisionUtils.IntersectionLinePlane(way, eye, Vector3.UnitY, new Vector3(0, floor, 0));
}
