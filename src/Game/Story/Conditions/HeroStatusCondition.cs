using Engine.Content;
using R3;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Conditions;

/// <summary>
/// Holds while a hero has a status that asks the player for something, once it has been seen for a moment, and as long as there is time to
/// answer.
/// </summary>
public sealed class HeroStatusCondition : GameCondition
{
    /// <summary>Seconds after which somebody may speak of it, before anybody has read it and pressed, and that must be left then.</summary>
    private const float Seen = 0.25f, TimeNeeded = 1.5f;

    [Authored(Required = true)] private StatusEffect _status = null!;

    /// <summary>It looks in each frame only while somebody has the status.</summary>
    public override Observable<bool> ObserveConditionsMet() => Service<IPartyService>().ObservePlayerPartyMembers
        .Select(heroes => heroes.Select(static hero => hero.Stats.StatusEffects!.ObserveActiveEffectInstances()).Merge()
            .Select(_ => Array.Exists(heroes, hero => Find(hero.Stats) != null)).Prepend(false).DistinctUntilChanged()
            .Select(has => !has ? Observable.Return(false) : Observable.EveryUpdate()
                .Select(_ => MayBreakIn(isUrgent: true, apart: 0) && Array.Exists(heroes, hero => CanAnswer(hero.Stats)))).Switch())
        .Switch().DistinctUntilChanged();

    private bool CanAnswer(BaseStats hero) => !hero.IsDead && Find(hero) is { Age: >= Seen } running && running.DurationLeft >= TimeNeeded;

    private StatusEffectInstance? Find(BaseStats hero) =>
        hero.StatusEffects!.ActiveEffectInstancesValue.FirstOrDefault(running => running.StatusEffect == _status);
}
