using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Fight;

// When to strike: a foe that stands open. Between the great blows players choose for themselves, and cards have nothing to say about that. Nor does
// one that would take the mana for what comes next: players may press it all the same. While another foe asks for something, whatever does not answer
// that may still strike: players have earned it.
public sealed partial class CardAdviceService
{
    /// <summary>
    /// Seconds that are left at least when the call to strike appears, or comes back after a hit: nobody answers the last sliver of a clock.
    /// </summary>
    public const float Answerable = 2;

    private readonly HashSet<Character> _strikers = [];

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
        BaseStats? open = null;
        float longest = 0;
        foreach (var foe in combatService.ActiveEnemies)
            if (foe.AwaitsCard) return foe;
            else if (GreatBlows.InvitesCards(foe, combatService) && !GreatBlows.WindsUp(foe)
                && GreatBlows.FindOpening(foe)!.DurationLeft is var left && left > longest)
                (open, longest) = (foe, left);
        return open;
    }

    private void FindStrikers()
    {
        OpenFoe = FindOpenFoe();
        // What a foe asks for would take its place at once.
        bool isLeft = GreatBlows.FindForetold(combatService) is not { RemainingChargeValue: < BlowAnswerService.Readable };
        bool isAnyTooDear = false;
        for (int slot = 0; slot < _heroes.Length; slot++)
        {
            var hero = _heroes[slot];
            bool isTold = _strikers.Contains(hero);
            // A press counts until the clock has run out. Whatever gets ready while others are called joins them.
            float later = isTold ? 0 : _strikers.Count > 0 ? BlowAnswerService.Press : Answerable;
            if (OpenFoe is { } foe && (isTold || isLeft || foe.AwaitsCard) && !lastCardService.IsTooEarly
                && hero.ReadyCard is { } card && StrikesOpen(card, foe, later))
            {
                bool isTooDear = !foe.AwaitsCard && FindSpoilt(hero) != null;
                isAnyTooDear |= isTooDear;
                if (isTooDear) _strikers.Remove(hero);
                else _strikers.Add(hero);
            }
            else _strikers.Remove(hero);
        }
        if (OpenFoe == null) _strikers.Clear();
        IsStrikeToCome = _strikers.Count == 0 && !isAnyTooDear && isLeft && OpenFoe is { AwaitsCard: false } open && GreatBlows.IsHitOwed(open)
            && IsAnyBackInTime(open);
    }

    /// <summary>
    /// Whether it strikes this foe as it stands open, or goes for another who does: that is as good. It is asked often and uses no memory.
    /// </summary>
    private bool StrikesOpen(Ability card, BaseStats foe, float later)
    {
        if (GreatBlows.UsesOpening(card, foe, combatService, later)) return true;
        if (foe.AwaitsCard) return false;
        foreach (var other in combatService.ActiveEnemies)
            if (other != foe && GreatBlows.InvitesCards(other, combatService)
                && GreatBlows.UsesOpening(card, other, combatService, later)) return true;
        return false;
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
    /// Something among the foes holds what players can have. Each card that would smash it says so, unless it has something better to say.
    /// </summary>
    private void FindGift()
    {
        if (IsAnyAsking) return;
        for (int slot = 0; slot < _heroes.Length; slot++)
            if (IsSilent(slot) && blowAnswerService.FindUseNow(slot) != null) _advice[slot] = new(CardSays.Strikes) { IsGift = true };
    }
}
