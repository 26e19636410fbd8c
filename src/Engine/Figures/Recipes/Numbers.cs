/*
 * Reads floats independently of the system's language, and throws a RecipeException for any factor
 * that is empty, malformed or not finite.
 */
using System.Globalization;

namespace Engine.Figures.Recipes;

/// <summary>Numbers as recipes write them: products (.9*1.2), and lists with commas.</summary>
public static class Numbers
{
    public static float Parse(ReadOnlySpan<char> text)
    {
        // ".9*1.2" gives 1.08; a text without a star is a single factor.
        float product = 1;
        foreach (var factor in text.Split('*'))
            product *= float.TryParse(text[factor], NumberStyles.Float, CultureInfo.InvariantCulture, out float number)
                && float.IsFinite(number)
                ? number
                : throw new RecipeException($"'{text}' is not a number");
        return product;
    }

    public static float[] ParseList(ReadOnlySpan<char> text)
    {
        // One more number than commas, so "1,,2" fails at its empty middle.
        float[] numbers = new float[text.Count(',') + 1];
        int count = 0;
        foreach (var number in text.Split(',')) numbers[count++] = Parse(text[number]);
        return numbers;
    }
}
