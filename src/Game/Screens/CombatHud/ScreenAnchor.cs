using Engine.Rendering;
using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>Helps interface elements follow a position in the world.</summary>
internal static class ScreenAnchor
{
    /// <summary>Where on the screen a world position is seen, in pixels.</summary>
    /// <param name="topMargin">Units at the upper edge that the result stays out of.</param>
    /// <returns>Nothing for what is not in the picture.</returns>
    public static Vector2? Find(CameraView view, Vector3 place, float topMargin)
    {
        var point = view.ToScreen(place);
        if (point.Z < 0 || point.X < 0 || point.Y < 0 || point.X >= GameScreen.Width || point.Y >= GameScreen.Height) return null;
        return new Vector2(point.X, MathF.Min(point.Y, GameScreen.Height - topMargin * GameScreen.Scale));
    }
}
