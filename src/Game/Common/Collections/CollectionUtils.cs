using Engine.Loop;

namespace Talvik.Common.Collections;

public static class CollectionUtils
{
    private static readonly RandomMaxFn ByChance = static maxInclusive => GameRandom.Below(maxInclusive + 1);

    /// <summary>A number from 0 up to and including the bound.</summary>
    public delegate int RandomMaxFn(int maxInclusive);

    /// <param name="forceDifferentIndices">No element stays in its place.</param>
    public static void Shuffle<T>(this IList<T> list, bool forceDifferentIndices = false) => list.Shuffle(ByChance, forceDifferentIndices);

    public static void Shuffle<T>(this IList<T> list, RandomMaxFn random, bool forceDifferentIndices = false)
    {
        for (int i = list.Count - 1; i >= 1; i--)
        {
            int j = random(forceDifferentIndices ? i - 1 : i);
            if (j != i) (list[i], list[j]) = (list[j], list[i]);
        }
    }
}
