using Engine.Content;
using R3;
using Talvik.Common.Services;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Barks;

/// <summary>Turns something that happens in the game into a reason to speak. It holds no state, so one asset serves every run.</summary>
public abstract class BaseTrigger : IBarkTrigger
{
    /// <summary>Seconds without a further firing before one is passed on: a burst gives one firing, that long after its end.</summary>
    [Authored(Min = 0)] private float _cooldown;

    private protected static Observable<Character[]> Members => Resolve<IPartyService>().ObservePlayerPartyMembers;

    public Observable<Unit> ObserveTrigger() =>
        _cooldown > 0 ? InternalObserveTrigger().Debounce(TimeSpan.FromSeconds(_cooldown)) : InternalObserveTrigger();

    protected abstract Observable<Unit> InternalObserveTrigger();

    private protected static T Resolve<T>() where T : notnull => InjectionUtils.GetContainer().Resolve<T>();

    /// <summary>Follows a stream of one hero for as long as they are in the party.</summary>
    private protected static Observable<Unit> Follow<T>(CharacterConfig character, Func<BaseStats, Observable<T>> stream) =>
        Members.Select(members => Array.Find(members, member => member.Config == character)).DistinctUntilChanged()
            .Select(member => member == null ? Observable.Empty<T>() : stream(member.Stats)).Switch().AsUnitObservable();

    /// <summary>Each fall of that hero, or of any. Whoever is down already when the party changes counts again.</summary>
    private protected static Observable<Unit> ObserveFalls(CharacterConfig? character) =>
        Members.Select(members => members.Where(member => character == null || member.Config == character)
            .Select(static member => member.Stats.ObserveIsDead()).Merge()).Switch().Where(static dead => dead).AsUnitObservable();
}
