using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Conditions;

/// <summary>Holds while a great boss's storm rages, once it has been seen for a moment: before it hurts anybody or asks for anything.</summary>
public sealed class StormCondition : GameCondition
{
    private static readonly TimeSpan SeenFor = TimeSpan.FromSeconds(0.9f);

    public override Observable<bool> ObserveConditionsMet() => Storm.Observe(Service<CombatService>())
        .Select(static storm => storm is { IsOver: false }).DistinctUntilChanged()
        .Select(static rages => rages ? Observable.Timer(SeenFor).SelectMany(static _ => Observable.EveryUpdate()).Select(static _ => MayBreakIn(isUrgent: true))
            : Observable.Return(false)).Switch().DistinctUntilChanged();
}
