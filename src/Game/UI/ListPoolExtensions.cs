namespace Talvik.UI;

/// <summary>Uses a list as a pool: a pass takes entries from its beginning, then drops those that it did not need.</summary>
public static class ListPoolExtensions
{
    /// <param name="cursor">How many this pass has taken.</param>
    public static T Allocate<T>(this List<T> pool, ref int cursor, Func<T> create)
    {
        if (pool.Count <= cursor) pool.Add(create());
        return pool[cursor++];
    }

    public static void Truncate<T>(this List<T> pool, int count, Action<T> destroy)
    {
        if (pool.Count <= count) return;
        for (int i = count; i < pool.Count; i++) destroy(pool[i]);
        pool.RemoveRange(count, pool.Count - count);
    }
}
