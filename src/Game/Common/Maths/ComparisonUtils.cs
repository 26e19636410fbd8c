/*
 * Evaluates an authored comparison on two numbers; integers compare exactly, while for floats only
 * Equal and Unequal allow for rounding, through AreClose.
 */
namespace Talvik.Common.Maths;

public static class ComparisonUtils
{
    public static bool Compare(this Comparison comparison, int a, int b) => comparison switch
    {
        Comparison.Equal => a == b,
        Comparison.Unequal => a != b,
        Comparison.LessThan => a < b,
        Comparison.LessOrEqualThan => a <= b,
        Comparison.GreaterThan => a > b,
        Comparison.GreaterOrEqualThan => a >= b,
        _ => throw new ArgumentOutOfRangeException(nameof(comparison), comparison, null),
    };

    /// <summary>Numbers that differ by rounding alone count as equal.</summary>
    public static bool Compare(this Comparison comparison, float a, float b) => comparison switch
    {
        Comparison.Equal => AreClose(a, b),
        Comparison.Unequal => !AreClose(a, b),
        Comparison.LessThan => a < b,
        Comparison.LessOrEqualThan => a <= b,
        Comparison.GreaterThan => a > b,
        Comparison.GreaterOrEqualThan => a >= b,
        _ => throw new ArgumentOutOfRangeException(nameof(comparison), comparison, null),
    };

    /// <summary>
    /// The limit is a millionth of the larger magnitude, so near 1000 a gap below about 0.001
    /// counts as equal. The tiny floor keeps it above zero; without it the strict test would find 0
    /// unequal to 0.
    /// </summary>
    private static bool AreClose(float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(0.000001f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);
}
