namespace Talvik.Common.Collections;

/// <summary>Compares arrays by what they hold, for maps and sets with arrays as keys.</summary>
public sealed class ArrayEqualityComparer<T> : IEqualityComparer<T[]>
{
    public static ArrayEqualityComparer<T> Create() => new();

    public bool Equals(T[]? x, T[]? y) => x == null || y == null ? x == y : x.AsSpan().SequenceEqual(y);

    public int GetHashCode(T[] array)
    {
        int hash = 0;
        foreach (var element in array) hash = HashCode.Combine(hash, element);
        return hash;
    }
}
