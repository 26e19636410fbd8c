using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Tutorials;

namespace Talvik.Conditions;

/// <summary>
/// Holds while a great boss's storm rages that can be ended, once it has been seen for a moment: before it hurts anybody. Not during a lesson, which it
/// would throw out.
/// </summary>
public sealed class StormCondition : GameCondition
{
    private static readonly TimeSpan SeenFor = TimeSpan.FromSeconds(0.9f);

    public override Observable<bool> ObserveConditionsMet()
    {
        var lessons = Service<FtueService>();
        return Storm.Observe(Service<CombatService>()).Select(static storm => storm is { IsLast: false, IsOver: false }).DistinctUntilChanged()
            .Select(rages => rages ? Observable.Timer(SeenFor).SelectMany(_ => Observable.EveryUpdate()).Select(_ => lessons.MayBreakIn)
                : Observable.Return(false)).Switch().DistinctUntilChanged();
    }
}
