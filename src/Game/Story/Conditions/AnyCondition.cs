using Engine.Content;
using R3;

namespace Talvik.Conditions;

/// <summary>Holds while at least one of these does.</summary>
public sealed class AnyCondition : GameCondition
{
    [Authored(Required = true)] private List<IGameCondition> _anyOf = [];

    public override Observable<bool> ObserveConditionsMet() =>
        GameConditionsHelper.GetConditionsObservable(_anyOf, allTrue: false, defaultValue: false);
}
