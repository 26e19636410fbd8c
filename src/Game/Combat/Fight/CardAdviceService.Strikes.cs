using Engine.Ui;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Fight;

// When to strike. A foe that stands open is best. Between the great blows players choose for themselves, and one card at a time shows what a press
// would be worth now: who would fall, or the ice, water or paint that would burst, and on how many. It does so each time that this is true, and for
// as long.
public sealed partial class CardAdviceService
{
    /// <summary>
    /// Seconds that are left at least when the call to strike appears, or comes back after a hit: nobody answers the last sliver of a clock.
    /// </summary>
    public const float Answerable = 2;

    private readonly HashSet<Character> _strikers = [];
    private (Character? By, CardAdvice Advice) _offer;

    /// <summary>
    /// Whoever falls to a card, or else the one that was stopped last: more than one moment at a time would be none. Nobody is told to hit
    /// hard what nothing hurts, or a helper while its boss stands beside it.
    /// </summary>
    public BaseStats? OpenFoe { get; private set; }

    private BaseStats? FindOpenFoe()
    {
        if (GreatBlows.IsAnyWoundUp(combatService)) return null;
        BaseStats? open = null;
        float longest = 0;
        foreach (var foe in combatService.ActiveEnemies)
            if (foe.AwaitsCard) return foe;
            else if (GreatBlows.InvitesCards(foe, combatService)
                && GreatBlows.FindOpening(foe)!.DurationLeft is var left && left > longest)
                (open, longest) = (foe, left);
        return open;
    }

    private void FindStrikers()
    {
        OpenFoe = FindOpenFoe();
        // What a foe asks for would take its place at once.
        bool isLeft = GreatBlows.FindForetold(combatService) is not { RemainingChargeValue: < BlowAnswerService.Readable };
        foreach (var hero in _heroes)
        {
            bool isTold = _strikers.Contains(hero);
            float later = isTold ? 0 : Answerable; // a press counts until the clock has run out
            if (OpenFoe is { } foe && (isTold || isLeft || foe.AwaitsCard) && !lastCardService.IsTooEarly
                && hero.ReadyCard is { } card && GreatBlows.UsesOpening(card, foe, combatService, later)) _strikers.Add(hero);
            else _strikers.Remove(hero);
        }
        if (OpenFoe == null) _strikers.Clear();
    }

    /// <summary>Several who fall come before several on whom something bursts, and those before a single one.</summary>
    private void FindOffer()
    {
        bool isAsked = GreatBlows.IsAnyWoundUp(combatService) || OpenFoe is { AwaitsCard: true } || IsAskedSoon
            || Array.Exists(_heroes, static hero => GreatBlows.FindCall(hero.Stats) != null);
        _offer = isAsked ? default : FindBurst();
        if (isAsked || finishService.Foes is not [var foe, ..] foes || (foes.Count == 1 && _offer.Advice.Count > 1)) return;
        if (finishService.By is { ReadyCard: not null } hero && hero != _helper)
            _offer = (hero, new(CardSays.Offers, Sign: FaceOf(foe), Count: foes.Count) { IsEnd = true });
    }

    private static Sprite? FaceOf(BaseStats foe) => foe.ComponentCache.GetCachedComponent<EntityConfig>()?.Icon;

    /// <summary>One card alone, and the same for as long as no other breaks more.</summary>
    private (Character? By, CardAdvice Advice) FindBurst()
    {
        // What is under way is about to burst.
        foreach (var hero in _heroes)
            if (hero.AbilitySet.Card is { Phase: AbilityPhase.Casting or AbilityPhase.InProgress } card && GreatBlows.Stuns(card)) return default;
        (Character? By, CardAdvice Advice) best = default;
        int most = 0;
        foreach (var hero in _heroes)
        {
            if (hero == _helper || hero.ReadyCard is not { } card || GreatBlows.IsInVain(card, combatService)) continue;
            bool isSeen = hero == _offer.By;
            var (combo, count) = combatService.FindCombos(card, later: BlowAnswerService.Press + (isSeen ? 0 : BlowAnswerService.Readable));
            if (combo == null || (isSeen ? count < most : count <= most) || (count == 1 && FindForetoldFor(hero) != null)) continue;
            (best, most) = ((hero, new(CardSays.Offers, Sign: combo.RequiredStatusEffect!.EffectIcon, Count: count)), count);
        }
        return best;
    }
}
