using System.Globalization;

namespace Talvik.Common.Text;

/// <summary>Whole numbers as players read them. The usual ones are written once, since some are shown anew in every frame.</summary>
public static class NumberTexts
{
    private static readonly string?[] Known = new string?[1000];

    /// <summary>Rounded up: nobody stands with 0 health.</summary>
    public static string Up(float value) => Of((int)MathF.Ceiling(value));

    public static string Of(int value) =>
        (uint)value < (uint)Known.Length
            ? Known[value] ??= value.ToString(CultureInfo.InvariantCulture)
            : value.ToString(CultureInfo.InvariantCulture);
}
