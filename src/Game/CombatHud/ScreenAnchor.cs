using Engine.Rendering;
using Engine.Ui;

namespace Talvik.CombatHud;

/// <summary>Keeps parts of the interface over places in the world.</summary>
internal static class ScreenAnchor
{
    /// <summary>Units at the upper edge that belong to other parts of the interface. Whoever is taller keeps their signs below.</summary>
    private const float TopMargin = 110;

    /// <returns>False, and nothing has moved, when the place is not in the picture.</returns>
    public static bool TryPlace(UiRect rect, CameraView view, Vector3 place)
    {
        var point = view.ToScreen(place);
        if (point.Z < 0 || point.X < 0 || point.Y < 0 || point.X >= GameScreen.Width || point.Y >= GameScreen.Height) return false;
        rect.ScreenPosition = new Vector2(point.X, MathF.Min(point.Y, GameScreen.Height - TopMargin * GameScreen.Scale));
        return true;
    }
}
