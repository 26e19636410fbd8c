using Engine.Loop;
using Engine.Rendering;
using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>Keeps a word clear of whatever else the player has to read at that moment. It makes way by as little as it can.</summary>
internal sealed class FreePlace
{
    /// <summary>In units: between both, and what stays free at the upper and lower edge.</summary>
    private const float Gap = 5, TopMargin = 92, BottomMargin = 228;

    /// <summary>How fast it makes way.</summary>
    private const float Pace = 14;

    private Vector2 _aside;
    private bool _isNew;

    /// <summary>A new word begins where there is room, and does not have to get there.</summary>
    public void Begin() => (_aside, _isNew) = (Vector2.Zero, true);

    /// <param name="word">What it would cover where it belongs, in pixels.</param>
    /// <param name="taken">What it has to leave free.</param>
    /// <returns>By how much it makes way, in pixels.</returns>
    public Vector2 Find(in Area word, List<Area> taken)
    {
        var best = Vector2.Zero;
        if (!IsFree(word, best, taken))
        {
            float least = float.MaxValue, gap = Gap * GameScreen.Scale;
            foreach (var area in taken)
            {
                Try(word, new Vector2(0, area.Top - word.Bottom + gap));
                Try(word, new Vector2(0, area.Bottom - word.Top - gap));
                Try(word, new Vector2(area.Right - word.Left + gap, 0));
                Try(word, new Vector2(area.Left - word.Right - gap, 0));
            }

            void Try(in Area word, Vector2 aside)
            {
                if (aside.Length() is var way && way < least && IsInside(word, aside) && IsFree(word, aside, taken)) (best, least) = (aside, way);
            }
        }
        _aside = Vector2.Lerp(_aside, best, _isNew ? 1 : MathF.Min(1, Pace * GameTime.RealDelta));
        _isNew = false;
        return _aside;
    }

    private static bool IsInside(in Area word, Vector2 aside) => word.Left + aside.X >= 0 && word.Right + aside.X <= GameScreen.Width
        && word.Bottom + aside.Y >= BottomMargin * GameScreen.Scale && word.Top + aside.Y <= GameScreen.Height - TopMargin * GameScreen.Scale;

    private static bool IsFree(in Area word, Vector2 aside, List<Area> taken)
    {
        var moved = new Area(word.Left + aside.X, word.Bottom + aside.Y, word.Right + aside.X, word.Top + aside.Y);
        foreach (var other in taken)
            if (!moved.Shared(other).IsEmpty) return false;
        return true;
    }
}
