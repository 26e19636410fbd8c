using Talvik.Abilities;
using Talvik.Entities;

namespace Talvik.Fight;

// Which mana had better stay in the bar: what the answer to something needs that foes have announced, and what a press on some card would take from
// the answer to something else that they ask for. It is asked in every frame, and uses no memory.
public sealed partial class CardAdviceService
{
    /// <summary>
    /// The most that a card which is ready would take from, or all that what comes next needs: players may press two cards at once, and each of them
    /// alone would leave enough.
    /// </summary>
    public KeptMana? FindKeptMana()
    {
        KeptMana? most = null;
        for (int slot = 0; slot < _advice.Length; slot++)
            if (_advice[slot].Says != CardSays.InVain && (IsAnyThreat || _advice[slot].Says != CardSays.Soon) && FindSpoilt(_heroes[slot]) is { } kept
                && !(kept.Mana <= most?.Mana)) most = kept;
        return most ?? (!IsAnyThreat && FindNext() is { } next && FindCheapest(next, _heroes) is { Mana: > 0 } answer ? answer : null);
    }

    /// <summary>What a press on this hero's card would take from.</summary>
    public KeptMana? FindSpoilt(Character hero)
    {
        if (hero is not { OwningParty: { } party, ReadyCard: { ManaCost: > 0 } card }) return null;
        int slot = Array.IndexOf(party.Members, hero);
        float left = party.Mana - party.PromisedMana - card.ManaCost;
        bool answers = false;
        for (int i = 0; i < blowAnswerService.Dangers.Count; i++)
        {
            if (blowAnswerService.Dangers[i] is not { IsOpen: true } danger) continue;
            if (danger.Answers.ElementAtOrDefault(slot) != null) answers = true;
            else if (FindTooDear(danger.Blow, hero, left) is { } asked) return asked;
        }
        // What is only announced waits for whoever does as they are asked.
        return !answers && FindNext() is { } next ? FindTooDear(next, hero, left) : null;
    }

    /// <summary>
    /// The cheapest other card that answers this blow, if so little mana does not pay for it. In a boss's last acts there always is some.
    /// </summary>
    private static KeptMana? FindTooDear(Ability blow, Character presser, float mana) =>
        FindCheapest(blow, presser.OwningParty!.Members, presser) is { } least && least.Mana > mana ? least : null;

    private static KeptMana? FindCheapest(Ability blow, Character[] heroes, Character? except = null)
    {
        if (GreatBlows.IsPaidFor(blow)) return null;
        KeptMana? least = null;
        foreach (var hero in heroes)
            if (hero != except && FindAnswer(hero, blow) is { } card && !(card.ManaCost >= least?.Mana))
                least = new KeptMana(card.ManaCost, GreatBlows.CallTo(hero, blow)!.Value);
        return least;
    }

    private static Ability? FindAnswer(Character hero, Ability blow) =>
        !hero.Stats.IsDead && GreatBlows.IsMeantFor(hero, blow) && hero.AbilitySet.Card is { } card && GreatBlows.IsInTime(card, blow)
        && !GreatBlows.IsUsedUp(card, blow) ? card : null;
}

/// <param name="Mana">What the answer costs.</param>
/// <param name="Call">What it does.</param>
public readonly record struct KeptMana(float Mana, BlowAnswer Call);
