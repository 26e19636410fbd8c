/*
 * Removes whitespace everywhere in a string, also between words.
 */
namespace Talvik.Common.Text;

public static class StringUtils
{
    public static string RemoveWhitespace(this string input) => string.Concat(input.Where(static letter => !char.IsWhiteSpace(letter)));
}
