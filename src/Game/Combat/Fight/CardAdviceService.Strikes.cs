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
    private Character? _offerer;

    /// <summary>
    /// Whoever falls to a card, or else the one that was stopped last: more than one moment at a time would be none. Nobody is told to hit
    /// hard what nothing hurts, or a helper while its boss stands beside it.
    /// </summary>
    public BaseStats? OpenFoe { get; private set; }

    /// <summary>
    /// Whether no card is ready for that foe, but players have earned the hit, and some card will be back in time. Mana may come as well.
    /// </summary>
    public bool IsStrikeToCome { get; private set; }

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
        IsStrikeToCome = _strikers.Count == 0 && isLeft && OpenFoe is { AwaitsCard: false } open && GreatBlows.IsHitOwed(open)
            && IsAnyBackInTime(open);
    }

    /// <summary>It is asked often and uses no memory.</summary>
    private bool IsAnyBackInTime(BaseStats foe)
    {
        foreach (var hero in _heroes)
            if (!hero.Stats.IsIncapacitated && hero.AbilitySet.Card is { } card
                && GreatBlows.UsesOpening(card, foe, combatService, later: card.RemainingCharge + BlowAnswerService.Press)) return true;
        return false;
    }

    /// <summary>
    /// Several who fall come before several on whom something bursts, and those before a single one. All that waits while any card is asked for.
    /// </summary>
    private void FindOffer()
    {
        bool isAsked = IsAnyAsking || Array.Exists(_advice, static card => card.IsOrder);
        var (slot, offer) = isAsked ? (-1, default) : FindGift() ?? FindBurst();
        if (!isAsked && !offer.IsGift && FindEnd() is var (end, fall) && (fall.Count > 1 || offer.Count <= 1)) (slot, offer) = (end, fall);
        _offerer = slot < 0 ? null : _heroes[slot];
        if (slot >= 0) _advice[slot] = offer;
    }

    private (int Slot, CardAdvice Advice)? FindEnd() => finishService is { By: { ReadyCard: not null } by, Foes: [var foe, ..] foes }
        && Array.IndexOf(_heroes, by) is var slot and >= 0 && IsSilent(slot)
            ? (slot, new(CardSays.Offers, Sign: FaceOf(foe), Count: foes.Count) { IsEnd = true }) : null;

    /// <summary>Something among the foes holds what players can have. One card shows its face, and the same for as long as it can.</summary>
    private (int Slot, CardAdvice Advice)? FindGift()
    {
        int best = -1;
        for (int slot = 0; slot < _heroes.Length; slot++)
            if (IsSilent(slot) && blowAnswerService.FindUseNow(slot) != null && (best < 0 || _heroes[slot] == _offerer)) best = slot;
        return best < 0 || _heroes[best].BlowToStop?.AbilitySource.Stats is not { } holder ? null
            : (best, new(CardSays.Offers, Sign: FaceOf(holder), Count: 1) { IsGift = true });
    }

    private static Sprite? FaceOf(BaseStats foe) => foe.ComponentCache.GetCachedComponent<EntityConfig>()?.Icon;

    /// <summary>One card alone, and the same for as long as no other breaks more.</summary>
    private (int Slot, CardAdvice Advice) FindBurst()
    {
        (int Slot, CardAdvice Advice) best = (-1, default);
        // What is under way is about to burst.
        foreach (var hero in _heroes)
            if (hero.AbilitySet.Card is { Phase: AbilityPhase.Casting or AbilityPhase.InProgress } card && GreatBlows.Stuns(card)) return best;
        int most = 0;
        for (int slot = 0; slot < _heroes.Length; slot++)
        {
            if (!IsSilent(slot) || _heroes[slot].ReadyCard is not { } card) continue;
            bool isSeen = _heroes[slot] == _offerer;
            var (combo, count) = combatService.FindCombos(card, later: BlowAnswerService.Press + (isSeen ? 0 : BlowAnswerService.Readable));
            if (combo == null || (isSeen ? count < most : count <= most)) continue;
            (best, most) = ((slot, new(CardSays.Offers, Sign: combo.RequiredStatusEffect!.EffectIcon, Count: count)), count);
        }
        return best;
    }
}
