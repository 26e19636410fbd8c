using System.Globalization;
using Engine.Objects;

namespace Engine.Ui;

/// <summary>
/// The written form of a rectangle's place: "left 24 326, top 22 80" is 24 from the left edge and 326 wide, 22 below the top and 80 high.
/// First across, then up and down, each of them one of:
/// <list type="bullet">
/// <item>left, right, top, bottom [distance inwards] [size]</item>
/// <item>centre, middle [distance to the right or up] [size]</item>
/// <item>fill [margin] [margin at the right or lower edge]</item>
/// <item>between fraction fraction [margin] [margin]: holds on to fractions of the parent, from the left and from the bottom</item>
/// </list>
/// A single "fill 12" serves both. Then, if wanted: "pivot 0 1", "turn 2" (degrees to the left), "scale 1.2".
/// What has a size turns and grows about its middle; what gets its size from its content grows away from the edge that it keeps to.
/// </summary>
internal static class UiPlacement
{
    public static void Read(string text, UiRect rect)
    {
        string[] parts = text.Split(',', StringSplitOptions.TrimEntries);
        int next = 0;
        var across = ReadAxis(parts[next++], upwards: false);
        var up = parts.Length > next && !IsExtra(parts[next]) ? ReadAxis(parts[next++], upwards: true)
            : across.Fills ? across
            : throw new FormatException($"'{text}' tells the place across, but not the one up and down.");

        rect.AnchorMin = new Vector2(across.Min, up.Min);
        rect.AnchorMax = new Vector2(across.Max, up.Max);
        rect.Pivot = new Vector2(across.Pivot, up.Pivot);
        rect.SizeDelta = new Vector2(across.High - across.Low, up.High - up.Low);
        (rect.AutoWidth, rect.AutoHeight) = (across.IsAuto, up.IsAuto);
        foreach (string part in parts.AsSpan(next)) ReadExtra(part, rect);
        rect.AnchoredPosition = new Vector2(across.Low, up.Low) + rect.Pivot * rect.SizeDelta;
    }

    private static bool IsExtra(string part) => part.Split(' ')[0] is "pivot" or "turn" or "scale";

    private static void ReadExtra(string part, UiRect rect)
    {
        var (word, numbers) = Words(part, 2);
        switch (word)
        {
            case "pivot" when numbers.Length == 2: rect.Pivot = new Vector2(numbers[0], numbers[1]); break;
            case "turn" when numbers.Length == 1: rect.LocalRotation = Angles.ToRotation(new Vector3(0, 0, numbers[0])); break;
            case "scale" when numbers.Length > 0: rect.LocalScale = new Vector3(numbers[0], numbers[^1], 1); break;
            default: throw new FormatException($"'{part}' is no pivot, turn or scale.");
        }
    }

    private static Axis ReadAxis(string part, bool upwards)
    {
        var (word, numbers) = Words(part, 4);
        float first = numbers.ElementAtOrDefault(0), second = numbers.ElementAtOrDefault(1);
        if (word == "between")
        {
            if (numbers.Length < 2) throw new FormatException($"'{part}' needs two fractions of the parent.");
            return Stretched(first, second, numbers.AsSpan(2), upwards);
        }
        if (word == "fill" && numbers.Length <= 2) return Stretched(0, 1, numbers, upwards) with { Fills = true };
        if (numbers.Length > 2) throw new FormatException($"'{part}' has more than a distance and a size.");
        bool isAuto = numbers.Length < 2;
        return (word, upwards) switch
        {
            ("left", false) or ("bottom", true) => new Axis(0, 0, first, first + second, isAuto ? 0 : 0.5f) { IsAuto = isAuto },
            ("right", false) or ("top", true) => new Axis(1, 1, -first - second, -first, isAuto ? 1 : 0.5f) { IsAuto = isAuto },
            ("centre", false) or ("middle", true) => new Axis(0.5f, 0.5f, first - second / 2, first + second / 2, 0.5f) { IsAuto = isAuto },
            (_, true) => throw new FormatException($"'{word}' is no place up and down (top, middle, bottom, fill, between)."),
            _ => throw new FormatException($"'{word}' is no place across (left, centre, right, fill, between)."),
        };
    }

    private static Axis Stretched(float min, float max, ReadOnlySpan<float> margins, bool upwards)
    {
        float first = margins.Length > 0 ? margins[0] : 0, second = margins.Length > 1 ? margins[1] : first;
        return upwards ? new Axis(min, max, second, -first, 0.5f) : new Axis(min, max, first, -second, 0.5f);
    }

    private static (string Word, float[] Numbers) Words(string part, int most)
    {
        string[] words = part.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0) throw new FormatException("A place is empty.");
        if (words.Length > most + 1) throw new FormatException($"'{part}' has too many numbers.");
        return (words[0], Array.ConvertAll(words[1..], word =>
            float.TryParse(word, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number)
                ? number
                : throw new FormatException($"'{word}' in '{part}' is no number.")));
    }

    /// <summary>Where the low and the high edge hold on, and how far from there they are.</summary>
    private readonly record struct Axis(float Min, float Max, float Low, float High, float Pivot)
    {
        public bool Fills { get; init; }

        /// <summary>Its size is left to what is inside.</summary>
        public bool IsAuto { get; init; }
    }
}
