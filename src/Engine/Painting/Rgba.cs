using Engine.Values;
using SkiaSharp;

namespace Engine.Painting;

/// <summary>A colour of four bytes; what alpha means for the others (straight or premultiplied) says who holds it.</summary>
public readonly record struct Rgba(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Rgba White = new(255, 255, 255);

    /// <summary>The colour of lines, text and shadows where a style names no other.</summary>
    public static readonly Rgba Ink = new(0x16, 0x1A, 0x38);

    public Rgba Premultiplied => (this * (A / 255f)) with { A = A };

    /// <summary>All four parts scaled: fades a premultiplied colour.</summary>
    public static Rgba operator *(Rgba colour, float by) => new(
        (byte)(colour.R * by + 0.5f), (byte)(colour.G * by + 0.5f),
        (byte)(colour.B * by + 0.5f), (byte)(colour.A * by + 0.5f));

    /// <summary>A premultiplied colour seen through another one.</summary>
    public static Rgba operator *(Rgba one, Rgba other) => new(
        (byte)((one.R * other.R + 127) / 255), (byte)((one.G * other.G + 127) / 255),
        (byte)((one.B * other.B + 127) / 255), (byte)((one.A * other.A + 127) / 255));

    /// <summary>The way from one colour to another; parts beyond 0 and 1 go on in the same direction.</summary>
    public static Rgba Mix(Rgba from, Rgba to, float part)
    {
        return new Rgba(Between(from.R, to.R), Between(from.G, to.G), Between(from.B, to.B), Between(from.A, to.A));

        byte Between(byte a, byte b) => (byte)Math.Clamp(a + (b - a) * part + 0.5f, 0, 255);
    }

    public Rgba Faded(float opacity) => this with { A = (byte)(A * opacity + 0.5f) };

    /// <summary>Reads #RRGGBB and #RRGGBBAA.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Rgba colour)
    {
        bool fits = Colour.TryParse(text, out var read);
        colour = Of(read);
        return fits;
    }

    /// <summary>What is brighter than white becomes white.</summary>
    public static Rgba Of(Colour colour)
    {
        return new Rgba(Byte(colour.R), Byte(colour.G), Byte(colour.B), Byte(colour.A));

        static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
    }

    public Colour ToColour() => new(R / 255f, G / 255f, B / 255f, A / 255f);

    internal SKColor ToSkia() => new(R, G, B, A);

    public override string ToString() => A == 255 ? $"#{R:X2}{G:X2}{B:X2}" : $"#{R:X2}{G:X2}{B:X2}{A:X2}";
}
