using Engine.Rendering;
using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>Finds the nearest place beside a fighter where a word covers nobody who fights.</summary>
internal static class WordPlace
{
    /// <summary>
    /// In units: between the word and the fighter, and what stays free at the edges. Numbers stand over the cards, and some words have one below.
    /// </summary>
    private const float Gap = 4, TopMargin = 140, BottomMargin = 254, SideMargin = 12;

    /// <summary>The share of a word that may lie on others: their areas are wider than they are.</summary>
    private const float Touching = 0.08f;

    /// <summary>The same of one that stands there already, and makes way for whoever comes.</summary>
    private const float Covering = 0.2f;

    /// <summary>Places from the middle to each side, those of them that are right beside the fighter, and from the feet to over the head.</summary>
    private const int Sides = 7, Near = 4, Up = 10;

    /// <param name="fighter">Whom it is about.</param>
    /// <param name="size">Of the word, in pixels, as all areas are.</param>
    /// <param name="isNear">No further away than right beside the fighter.</param>
    /// <returns>For the middle of the word; nothing if there is no room.</returns>
    public static Vector2? Beside(in Area fighter, Vector2 size, Area[] fighters, List<Area> signs, bool isNear)
    {
        var half = size / 2;
        float scale = GameScreen.Scale, gap = Gap * scale;
        var low = new Vector2(SideMargin, BottomMargin) * scale + half;
        var high = Vector2.Max(low, new Vector2(GameScreen.Width - SideMargin * scale, GameScreen.Height - TopMargin * scale) - half);
        float feet = fighter.Bottom - half.Y - gap, head = fighter.Top + half.Y + gap, beside = fighter.Width / 2 + half.X + gap;
        var wished = new Vector2(fighter.Middle.X, head);
        var (best, least) = ((Vector2?)null, float.MaxValue);
        int sides = isNear ? Near : Sides;
        for (int up = 0; up <= Up; up++)
            for (int aside = -sides; aside <= sides; aside++)
            {
                // The fourth place to each side is the first that leaves the fighter free.
                var place = Vector2.Clamp(new Vector2(fighter.Middle.X + beside * aside / 4, float.Lerp(feet, head, up / (float)Up)), low, high);
                var word = Area.Around(place, half);
                float way = Vector2.Distance(place, wished);
                if (way < least && Share(word, fighters) + Share(word, signs) <= Touching) (best, least) = (place, way);
            }
        return best;
    }

    public static bool Covers(in Area word, Area[] fighters, List<Area> signs) => Share(word, fighters) + Share(word, signs) > Covering;

    /// <summary>How much of the word lies on others, each of them counted.</summary>
    private static float Share(in Area word, IEnumerable<Area> others)
    {
        float covered = 0;
        foreach (var other in others)
            if (word.Shared(other) is { IsEmpty: false } shared) covered += shared.Width * shared.Height;
        return covered / (word.Width * word.Height);
    }
}
