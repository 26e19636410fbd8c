using Engine.Content;
using R3;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Conditions;

/// <summary>Holds while somebody has a status, once it has been seen for a moment, and as long as there is time to do something about it.</summary>
public abstract class StatusCondition : GameCondition
{
    /// <summary>Seconds after which somebody may speak of it.</summary>
    private const float Seen = 0.4f;

    [Authored(Required = true)] private StatusEffect _status = null!;

    /// <summary>Seconds that must be left.</summary>
    protected abstract float TimeNeeded { get; }

    /// <summary>It looks in each frame only while somebody has the status.</summary>
    public override Observable<bool> ObserveConditionsMet() => ObserveFighters()
        .Select(fighters => fighters.Select(static one => one.StatusEffects!.ObserveActiveEffectInstances()).Merge()
            .Select(_ => Array.Exists(fighters, one => Find(one) != null)).Prepend(false).DistinctUntilChanged()
            .Select(has => has ? Observable.EveryUpdate().Select(_ => IsItsTime() && Array.Exists(fighters, CanBeAnswered)) : Observable.Return(false)).Switch())
        .Switch().DistinctUntilChanged();

    /// <summary>All who may have it.</summary>
    protected abstract Observable<BaseStats[]> ObserveFighters();

    protected virtual bool IsItsTime() => MayBreakIn();

    private bool CanBeAnswered(BaseStats one) => !one.IsDead && Find(one) is { Age: >= Seen } running && running.DurationLeft >= TimeNeeded;

    private StatusEffectInstance? Find(BaseStats one) =>
        one.StatusEffects!.ActiveEffectInstancesValue.FirstOrDefault(running => running.StatusEffect == _status);
}
