using Engine.Cameras;
using Engine.Figures;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;

namespace Talvik.Common.UI;

// Where things are on the screen, in pixels from the bottom left.
public static partial class UIUtils
{
    public static Area GetScreenRect(UiRect control)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        control.GetWorldCorners(corners);
        return Around(corners);
    }

    /// <summary>What a label's letters take up.</summary>
    public static Area GetScreenRect(Label label)
    {
        var ink = label.InkArea;
        return Around([At(ink.Left, ink.Bottom), At(ink.Right, ink.Bottom), At(ink.Left, ink.Top), At(ink.Right, ink.Top)]);

        Vector3 At(float x, float y) => label.Rect.ToWorld(new Vector3(x, y, 0)); // it may be turned
    }

    /// <summary>The box around a figure as the main camera sees it; a point while the figure is still being built.</summary>
    public static Area GetScreenRect(Model model)
    {
        if (model.Picture?.Figure is not { } figure || Camera(model.Object) is not { } camera) return GetScreenRect(model.Object);
        var (low, high) = (figure.Low, figure.High);
        Span<Vector3> corners = stackalloc Vector3[8];
        for (int i = 0; i < corners.Length; i++)
        {
            var corner = new Vector3((i & 1) == 0 ? low.X : high.X, (i & 2) == 0 ? low.Y : high.Y, (i & 4) == 0 ? low.Z : high.Z);
            corners[i] = camera.ToScreen(model.Transform.ToWorld(corner));
        }
        return Around(corners);
    }

    /// <summary>The point at which the main camera sees an object.</summary>
    public static Area GetScreenRect(SceneObject target) => Around([Camera(target)?.ToScreen(target.Transform.Position) ?? default]);

    /// <summary>The control's place with y counted down from the top of the screen.</summary>
    public static (float X, float Y, float Width, float Height) RectTransformToScreenSpace(UiRect control)
    {
        var area = GetScreenRect(control);
        return (area.Left, GameScreen.Height - area.Top, area.Width, area.Height);
    }

    private static CameraView? Camera(SceneObject target) => target.Scene?.Container?.Resolve<CameraSteps>().Main?.View;

    private static Area Around(ReadOnlySpan<Vector3> points)
    {
        var (low, high) = (points[0], points[0]);
        foreach (var point in points) (low, high) = (Vector3.Min(low, point), Vector3.Max(high, point));
        return new Area(low.X, low.Y, high.X, high.Y);
    }
}
