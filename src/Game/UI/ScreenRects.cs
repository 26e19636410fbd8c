/*
 * Measures the screen area of an interface rectangle or a model by collecting its corners and
 * letting Around box them in.
 */
using Engine.Cameras;
using Engine.Figures;
using Engine.Rendering;
using Engine.Ui;

namespace Talvik.UI;

// STAND-IN: where things are on the screen
public static class ScreenRects
{
    public static Area GetScreenRect(UiRect rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        return Around(corners);
    }

    public static Area GetScreenRect(Model renderer)
    {
        if (renderer.Object.Scene?.Container.Resolve<CameraSteps>().Main is not { } camera) return default;
        var (low, high) = renderer.Picture?.Figure is { } figure ? (figure.Low, figure.High) : (new Vector3(-1, 0, -1), new Vector3(1, 2, 1));
        Span<Vector3> corners = stackalloc Vector3[8];
        for (int i = 0; i < corners.Length; i++)
        {
            // The three low bits of i pick low or high for X, Y and Z, so i = 5 gives high X, low
            // Y, high Z.
            var corner = new Vector3((i & 1) == 0 ? low.X : high.X, (i & 2) == 0 ? low.Y : high.Y, (i & 4) == 0 ? low.Z : high.Z);
            corners[i] = camera.View.ToScreen(renderer.Transform.ToWorld(corner));
        }
        return Around(corners);
    }

    private static Area Around(ReadOnlySpan<Vector3> points)
    {
        // Starts from the first point, as zero would pull the origin into the box; the span must
        // not be empty.
        Vector3 min = points[0], max = points[0];
        foreach (var point in points) (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        return new Area(min.X, min.Y, max.X, max.Y);
    }
}
