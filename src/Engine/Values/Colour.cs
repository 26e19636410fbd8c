using System.Globalization;

namespace Engine.Values;

/// <summary>Red, green, blue and how solid it is, from 0 to 1. What glows may be brighter than 1.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1), Black = new(0, 0, 0), Clear = new(0, 0, 0, 0);

    public static Colour Mix(Colour from, Colour to, float part) =>
        new(from.R + (to.R - from.R) * part, from.G + (to.G - from.G) * part, from.B + (to.B - from.B) * part,
            from.A + (to.A - from.A) * part);

    /// <summary>Reads #RRGGBB and #RRGGBBAA.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Colour colour)
    {
        colour = default;
        if (text.Length is not (7 or 9) || text[0] != '#'
            || !uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint bits))
            return false;
        if (text.Length == 7) bits = (bits << 8) | 0xFF;
        colour = new Colour((bits >> 24) / 255f, ((bits >> 16) & 0xFF) / 255f, ((bits >> 8) & 0xFF) / 255f, (bits & 0xFF) / 255f);
        return true;
    }

    public Vector4 ToVector() => new(R, G, B, A);

    /// <summary>Red, green and blue as light adds up: the square of the usual values.</summary>
    public Vector3 Linear => new(R * R, G * G, B * B);
}
