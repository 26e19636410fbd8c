/*
 * Draws shapes given in screen fractions by turning each point into a world point just beyond the
 * camera's near plane and handing the lines to the world-space DrawLine. Rays, boxes and arrows go
 * through DrawLineViewport, while the circle reuses DrawRing with its own mapping of points. If no
 * camera is passed, the view of the last main camera found in the scenes is used.
 */
using Engine.Cameras;
using Engine.Loop;
using Engine.Rendering;
using Engine.Values;
using Talvik.Common.Maths;

namespace Talvik.Common.Drawing;

/// <summary>The same shapes on the screen: from (0, 0) at its lower left to (1, 1). Without a camera nothing is drawn.</summary>
public abstract partial class DrawUtil
{
    /// <summary>
    /// Extra depth past the near plane, so that the lines do not lie on the clipping boundary
    /// itself.
    /// </summary>
    private const float BehindNearPlane = 0.0001f;

    public void DrawLineViewport(Vector2 start, Vector2 end, CameraView? camera = null, Colour? colour = null, float? duration = null,
        bool? depthTest = null)
    {
        if ((camera ?? MainView) is { } view) DrawLine(OnGlass(view, start), OnGlass(view, end), colour, duration, depthTest);
    }

    public void DrawRayViewport(Vector2 start, Vector2 distance, CameraView? camera = null, Colour? colour = null, float? duration = null,
        bool? depthTest = null) =>
        DrawLineViewport(start, start + distance, camera, colour, duration, depthTest);

    public void DrawBoxViewport(Vector2 min, Vector2 max, CameraView? camera = null, Colour? colour = null, float? duration = null,
        bool? depthTest = null)
    {
        // The other two corners borrow one coordinate from each given one; the four lines then run
        // round the outline and end where they began.
        Vector2 upperLeft = new(min.X, max.Y), lowerRight = new(max.X, min.Y);
        DrawLineViewport(min, upperLeft, camera, colour, duration, depthTest);
        DrawLineViewport(upperLeft, max, camera, colour, duration, depthTest);
        DrawLineViewport(max, lowerRight, camera, colour, duration, depthTest);
        DrawLineViewport(lowerRight, min, camera, colour, duration, depthTest);
    }

    public void DrawCircleViewport(Vector2 centre, float radius, float segmentsPerUnit = 20, CameraView? camera = null,
        Colour? colour = null, float? duration = null, bool? depthTest = null)
    {
        // The radius is a fraction of width across and of height upwards, so the ring looks
        // stretched unless the viewport is square.
        if ((camera ?? MainView) is { } view)
            DrawRing(radius, segmentsPerUnit, at => OnGlass(view, centre + at), colour, duration, depthTest);
    }

    public void DrawArrowViewport(Vector2 origin, Vector2 end, float pointLength = 0.01f, CameraView? camera = null, Colour? colour = null,
        float? duration = null, bool? depthTest = null)
    {
        // The side is the backward direction given a quarter turn: (-1, 0) becomes (0, -1).
        Vector2 back = (origin - end).SafeNormalise(), side = new(-back.Y, back.X);
        DrawLineViewport(origin, end, camera, colour, duration, depthTest);
        DrawRayViewport(end, pointLength * (back + 2 * side).SafeNormalise(), camera, colour, duration, depthTest);
        DrawRayViewport(end, pointLength * (back - 2 * side).SafeNormalise(), camera, colour, duration, depthTest);
    }

    /// <summary>
    /// Looked up anew at each use, so a change of main camera takes effect with the next shape.
    /// </summary>
    private static CameraView? MainView => GameLoop.Current.Scenes.FindAll<MainCamera>().LastOrDefault()?.View;

    /// <summary>The world point just behind the camera's near plane.</summary>
    private static Vector3 OnGlass(CameraView view, Vector2 point)
    {
        var area = view.Viewport;
        // Scales the fraction to the camera's own area: with a left edge of 100 and a width of
        // 800, 0.5 becomes 500.
        var ray = view.ToRay(new Vector2(area.Left + point.X * area.Width, area.Bottom + point.Y * area.Height));
        // The near plane's distance is measured along the view direction, but the ray leans away
        // from it towards the edges. Dividing by the cosine between them lengthens the way to
        // match: at 60 degrees it is doubled.
        return ray.At((view.Near + BehindNearPlane) / Vector3.Dot(ray.Direction, view.Forward));
    }
}
