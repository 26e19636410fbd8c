using Engine.Content;
using R3;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.StatusEffects;

namespace Talvik.Conditions;

/// <summary>
/// Holds while a hero has a status that asks the player for something, once it has been seen for a moment and as long as there is time to answer.
/// </summary>
public sealed class HeroStatusCondition : GameCondition
{
    /// <summary>Seconds after which somebody may speak of it, and that must be left.</summary>
    private const float From = 0.4f, Left = 1.5f;

    [Authored(Required = true)] private StatusEffect _status = null!;

    public override Observable<bool> ObserveConditionsMet()
    {
        return Service<IPartyService>().ObservePlayerPartyMembers
            .Select(heroes => heroes.Select(static hero => hero.Stats.StatusEffects!.ObserveActiveEffectInstances()).Merge()
                .Select(_ => Array.Exists(heroes, hero => Find(hero) != null)).DistinctUntilChanged()
                .Select(has => has ? Observable.EveryUpdate().Select(_ => Asks(heroes)) : Observable.Return(false)).Switch())
            .Switch().DistinctUntilChanged();

        bool Asks(Character[] heroes) => MayBreakIn() && Array.Exists(heroes, hero => Find(hero) is { Age: >= From, DurationLeft: >= Left });
    }

    private StatusEffectInstance? Find(Character hero) =>
        hero.Stats.StatusEffects!.ActiveEffectInstancesValue.FirstOrDefault(running => running.StatusEffect == _status);
}
