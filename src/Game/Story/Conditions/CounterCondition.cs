using Engine.Content;
using R3;
using Talvik.Counters;

namespace Talvik.Conditions;

/// <summary>Holds once the player has done something so many times.</summary>
public sealed class CounterCondition : GameCondition
{
    [Authored(Required = true, Names = NameKind.Counter)] private string _counter = "";
    [Authored] private int _atLeast = 1;

    /// <summary>From this count on it no longer holds.</summary>
    [Authored] private int _below = int.MaxValue;

    public override Observable<bool> ObserveConditionsMet() =>
        Service<ValueTrackerService>().ObserveValue(_counter).Select(count => count >= _atLeast && count < _below).DistinctUntilChanged();
}
