using R3;
using Talvik.Common.Streams;

namespace Talvik.Conditions;

public static class GameConditionsHelper
{
    /// <summary>Whether all of them hold now, or any. Told on changes only.</summary>
    /// <param name="defaultValue">Told once where there are no conditions.</param>
    public static Observable<bool> GetConditionsObservable(List<IGameCondition>? conditions, bool allTrue, bool defaultValue)
    {
        if (conditions is not { Count: > 0 }) return Observable.Return(defaultValue);
        return conditions.Select(static condition => condition.ObserveConditionsMet()).CombineLatestList()
            .Select(all => allTrue ? Array.TrueForAll(all, static holds => holds) : Array.Exists(all, static holds => holds)).DistinctUntilChanged();
    }
}
