using Engine.Ui;

namespace Engine.Tests.Ui;

internal static class RectCorners
{
    /// <summary>In the world: bottom left, top left, top right, bottom right.</summary>
    public static Vector3[] GetWorldCorners(this UiRect rect)
    {
        var corners = new Vector3[4];
        rect.GetWorldCorners(corners);
        return corners;
    }
}
