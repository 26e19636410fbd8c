/*
 * Helpers for sequences and lists: the two that return sequences are lazy, while the search walks
 * the list by index.
 */
namespace Talvik.Common.Collections;

public static class EnumerableUtils
{
    public static IEnumerable<T> AsSingleEnumerable<T>(this T value) => Enumerable.Repeat(value, 1);

    public static IEnumerable<T> ConcatMany<T>(params IEnumerable<T>[] sequences) => sequences.SelectMany(static sequence => sequence);

    /// <summary>-1 when it is not in the list.</summary>
    public static int IndexOf<T>(this IReadOnlyList<T> list, T element)
    {
        // Ends at the first match, so a duplicate further on is not reported.
        for (int i = 0; i < list.Count; i++)
            if (EqualityComparer<T>.Default.Equals(element, list[i])) return i;
        return -1;
    }
}
