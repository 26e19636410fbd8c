using Engine.Values;

namespace Talvik.Common.Maths;

public static class ColorUtils
{
    public const ColorChannels RGB = ColorChannels.R | ColorChannels.G | ColorChannels.B;
    public const ColorChannels RGBA = RGB | ColorChannels.A;

    public static Colour WithR(this Colour colour, float value) => colour with { R = value };
    public static Colour WithG(this Colour colour, float value) => colour with { G = value };
    public static Colour WithB(this Colour colour, float value) => colour with { B = value };
    public static Colour WithA(this Colour colour, float value) => colour with { A = value };

    /// <summary>From channels of 0 to 255.</summary>
    public static Colour FromRGB(int r, int g, int b, int a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>Only the chosen channels of the colour; the others stay as they were.</summary>
    public static Colour Filtered(this Colour color, Colour originalColor, ColorChannels channels) => new(
        channels.HasFlag(ColorChannels.R) ? color.R : originalColor.R,
        channels.HasFlag(ColorChannels.G) ? color.G : originalColor.G,
        channels.HasFlag(ColorChannels.B) ? color.B : originalColor.B,
        channels.HasFlag(ColorChannels.A) ? color.A : originalColor.A);

    /// <summary>Mixes without ever leaving the range between the two.</summary>
    public static Colour Lerp(Colour from, Colour to, float fraction) => Colour.Mix(from, to, Math.Clamp(fraction, 0, 1));
}
