using Engine.Loop;
using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>The place of a bar over a head. In a crowd it stands higher than it belongs, so that none covers another.</summary>
internal sealed class HeadSign(EntityHealthBar bar)
{
    /// <summary>In units: with the element beside the bar, and without and with a row of status icons above it.</summary>
    private const float Width = 74, PlainHeight = 23, HeightWithIcons = 38;

    /// <summary>How fast it rises and sinks: none may jump when two change places.</summary>
    private const float Pace = 9;

    private float _lift;

    public EntityHealthBar Bar => bar;

    /// <summary>Where it belongs, in pixels.</summary>
    public Vector2 Place { get; set; }

    public bool HasIcons { get; set; }

    /// <param name="signs">All that are in the picture. They are put in order, the lowest first.</param>
    public static void Spread(List<HeadSign> signs)
    {
        signs.Sort(static (a, b) => a.Place.Y.CompareTo(b.Place.Y));
        for (int i = 0; i < signs.Count; i++)
        {
            float free = signs[i].Place.Y;
            for (int below = 0; below < i; below++)
                if (signs[below].Covers(signs[i], free)) free = signs[below].Top;
            signs[i].MoveTo(free);
        }
    }

    /// <summary>Where the next one above may stand.</summary>
    private float Top { get; set; }

    /// <summary>In pixels.</summary>
    private float Height => (HasIcons ? HeightWithIcons : PlainHeight) * GameScreen.Scale;

    private bool Covers(HeadSign other, float y) =>
        MathF.Abs(Place.X - other.Place.X) < Width * GameScreen.Scale && y < Top && y + other.Height > Top - Height;

    private void MoveTo(float free)
    {
        Top = free + Height;
        _lift += (free - Place.Y - _lift) * MathF.Min(1, Pace * GameTime.RealDelta);
        ((UiRect)bar.Transform).ScreenPosition = Place + new Vector2(0, _lift);
    }
}
