using Engine.Ui;

namespace Talvik.Common.UI;

public static class RectTransformUtils
{
    /// <summary>From the lower left to the upper right corner, in pixels of the screen.</summary>
    public static Vector3 GetWorldSize(this UiRect rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        return corners[2] - corners[0];
    }

    public static Vector3 GetLocalSize(this UiRect rect) => new(rect.Size, 0);
}
