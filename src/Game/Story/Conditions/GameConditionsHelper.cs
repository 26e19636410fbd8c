using R3;
using Talvik.Common.Maths;
using Talvik.Common.Streams;

namespace Talvik.Conditions;

public static class GameConditionsHelper
{
    /// <summary>Floats that differ by less count as equal.</summary>
    public const float FLOATING_POINT = 0.0001f;

    public static bool CheckCondition(Comparison comparison, int a, int b) => Known(comparison).Compare(a, b);

    public static bool CheckCondition(Comparison comparison, float a, float b) => comparison switch
    {
        Comparison.Equal => MathF.Abs(a - b) < FLOATING_POINT,
        Comparison.Unequal => MathF.Abs(a - b) > FLOATING_POINT,
        _ => Known(comparison).Compare(a, b),
    };

    /// <summary>Whether all of them hold now, or any. Told on changes only.</summary>
    /// <param name="defaultValue">Told once where there are no conditions.</param>
    public static Observable<bool> GetConditionsObservable(List<IGameCondition>? conditions, bool allTrue, bool defaultValue)
    {
        if (conditions is not { Count: > 0 }) return Observable.Return(defaultValue);
        return conditions.Select(static condition => condition.ObserveConditionsMet()).CombineLatestList()
            .Select(all => allTrue ? Array.TrueForAll(all, static holds => holds) : Array.Exists(all, static holds => holds))
            .DistinctUntilChanged();
    }

    private static Comparison Known(Comparison comparison) =>
        Enum.IsDefined(comparison) ? comparison : throw new IndexOutOfRangeException($"Unknown comparison '{comparison}'");
}
