using Engine.Rendering;
using Engine.Ui;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Helps interface elements follow a position in the world.</summary>
internal static class ScreenAnchor
{
    /// <summary>A sign that had to come down by so many units stands beside the head.</summary>
    private const float FullyAside = 40;

    /// <summary>Where on the screen a world position is seen, in pixels.</summary>
    /// <param name="topMargin">Units at the upper edge that the result stays out of.</param>
    /// <returns>Nothing for what is not in the picture.</returns>
    public static Vector2? Find(CameraView view, Vector3 place, float topMargin)
    {
        var point = view.ToScreen(place);
        if (point.Z < 0 || !GameScreen.Area.Contains(point.AsVector2())) return null;
        return new Vector2(point.X, MathF.Min(point.Y, GameScreen.Height - topMargin * GameScreen.Scale));
    }

    /// <summary>Keeps a place clear of the heroes' panels and of the edges.</summary>
    /// <param name="bottomMargin">In units, as is the other.</param>
    public static Vector2 Clear(Vector2 place, float bottomMargin, float sideMargin)
    {
        float side = sideMargin * GameScreen.Scale;
        return new Vector2(Math.Clamp(place.X, side, GameScreen.Width - side), MathF.Max(place.Y, bottomMargin * GameScreen.Scale));
    }

    /// <summary>
    /// Where a sign over somebody's head belongs. Where there is no room above, it makes way to the side and leaves face and bar free.
    /// </summary>
    /// <param name="topMargin">Units at the upper edge that the result stays out of.</param>
    /// <param name="halfWidth">Of the sign, in units.</param>
    public static Vector2? FindOverHead(CameraView view, BaseStats who, float topMargin, float halfWidth)
    {
        var head = who.HealthBarPosition.Position;
        if (Find(view, head, topMargin) is not { } place) return null;
        float lowered = (view.ToScreen(head).Y - place.Y) / (FullyAside * GameScreen.Scale);
        if (lowered <= 0) return place;
        float half = halfWidth * GameScreen.Scale, body = HalfWidthOf(who, head, view), right = AsideOf(ClearSide.LongBarRight);
        return place with { X = place.X + (place.X + right + half < GameScreen.Width ? right : -AsideOf(ClearSide.LongBarLeft)) };

        float AsideOf(float bar) => MathF.Min(1, lowered) * (MathF.Max(body, bar * GameScreen.Scale) + half);
    }

    /// <summary>What somebody's body takes of the picture, in pixels.</summary>
    public static Area AreaOf(BaseStats who, CameraView view)
    {
        var (feet, head) = (view.ToScreen(who.Transform.Position), view.ToScreen(who.HealthBarPosition.Position));
        float halfWidth = HalfWidthOf(who, who.Transform.Position, view);
        return new Area(feet.X - halfWidth, feet.Y, feet.X + halfWidth, head.Y);
    }

    /// <summary>Half of the width in which somebody's body is seen, in pixels.</summary>
    /// <param name="at">A place in its middle.</param>
    /// <param name="girth">How much of the body counts, as a share.</param>
    public static float HalfWidthOf(BaseStats who, Vector3 at, CameraView view, float girth = 1) =>
        view.ToScreen(at + girth * who.ComponentCache.GetCachedComponent<CharacterMovement>()!.Radius * view.Right).X - view.ToScreen(at).X;
}
