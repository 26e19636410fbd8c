using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Parties;

/// <summary>
/// Whoever is the last of a squad to stand has one more chance: all cards are ready at once, and blows hit much harder. It is a short one, for
/// whoever fights so hard does not look out, and soon plain hits take ever more. So a fight that is nearly lost is turned or over soon: healers who
/// had nobody left to heal kept themselves on their feet for a minute, and players could only watch.
/// </summary>
public sealed class LastHeroService : IDisposable
{
    /// <summary>Factors on the last one's blows and on the pace of their cards, and what their defence loses.</summary>
    private const float Attack = 2.5f, CardPace = 2.5f, Defence = -45;

    /// <summary>How much more plain hits take from step to step.</summary>
    private const float Grows = 1.6f;

    /// <summary>How long the last one has before the first step, and from then on between two.</summary>
    private static readonly TimeSpan Chance = TimeSpan.FromSeconds(6), Step = TimeSpan.FromSeconds(2);

    private readonly CombatService _combatService;
    private readonly CurrentValue<Character?> _last = new(null);
    private readonly IDisposable _subscription;
    private Action? _calmDown;

    public LastHeroService(IPartyService partyService, EncounterService encounterService, CombatService combatService)
    {
        _combatService = combatService;
        var last = partyService.ObservePlayerPartyMembers.WhoIsDead().Select(static dead => dead.Count(static isDead => isDead)).Pairwise()
            // A squad that is revived gets up one after another.
            .Select(fallen => fallen.Current < fallen.Previous ? null : FindLast(partyService.LocalPlayerPartyValue?.Members ?? []));
        _subscription = last.CombineLatest(encounterService.ObserveInEvent, encounterService.ObserveEventComplete,
            static (hero, inEvent, isOver) => inEvent && !isOver ? hero : null).DistinctUntilChanged().Subscribe(Follow);
    }

    /// <summary>None while several stand, or nobody fights.</summary>
    public Observable<Character?> ObserveLast => _last;

    public void Dispose() => _subscription.Dispose();

    private static Character? FindLast(Character[] squad) =>
        squad.Length > 1 && Array.FindAll(squad, static hero => !hero.Stats.IsDead) is [var last] ? last : null;

    private void Follow(Character? hero)
    {
        _calmDown?.Invoke();
        _calmDown = null;
        if (hero != null) Rouse(hero);
        _last.Value = hero;
    }

    private void Rouse(Character hero)
    {
        var changes = new[]
        {
            Change(Stat.Attack, Attack, true), Change(Stat.AbilityCooldownSpeed, CardPace, true), Change(Stat.Defense, Defence, false),
        };
        var steps = Observable.Timer(Chance, Step).Subscribe(_ => _combatService.Insistence *= Grows);
        _calmDown = () =>
        {
            steps.Dispose();
            _combatService.Insistence = 1;
            Array.ForEach(changes, change => hero.Stats.RemoveStatModifier(change.Stat, change.Id));
        };
        foreach (var card in hero.AbilitySet.ActionList)
            if (card.Type.IsUsualCard() || card == hero.AbilitySet.Supercharge) card.ChargeModule.FullyCharge();
        hero.OwningParty?.ModifyMana(hero.OwningParty.MaxManaValue);

        (Stat Stat, Guid Id) Change(Stat stat, float modifier, bool isMultiplier) =>
            (stat, hero.Stats.AddStatModifier(stat, modifier, isMultiplier, modifyBase: false));
    }
}
