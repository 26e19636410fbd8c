using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Parties;

namespace Talvik.Fight;

/// <summary>
/// Tells which mana had better stay in the bar: after a press on some card too little would be left for the answer to something else that foes ask
/// for, or have announced. It is asked in every frame, and uses no memory.
/// </summary>
public sealed class KeptManaService(
    CombatService combatService, IPartyService partyService, BlowAnswerService blowAnswerService, CardAdviceService cardAdviceService)
{
    /// <summary>The most that a card which is ready would take from. None while players can press what they like.</summary>
    public KeptMana? Find()
    {
        KeptMana? most = null;
        foreach (var hero in partyService.LocalPlayerPartyValue?.Members ?? [])
            if (FindSpoilt(hero) is { } kept && !(kept.Mana <= most?.Mana)) most = kept;
        return most;
    }

    /// <summary>What this hero's card would take from.</summary>
    public KeptMana? FindSpoilt(Character hero)
    {
        if (hero is not { OwningParty: { } party, ReadyCard: { ManaCost: > 0 } card }) return null;
        float left = party.Mana - party.PromisedMana - card.ManaCost;
        int slot = Array.IndexOf(party.Members, hero);
        if (cardAdviceService.IsLocked(slot)) return null;
        bool answers = false;
        for (int i = 0; i < blowAnswerService.Dangers.Count; i++)
        {
            if (blowAnswerService.Dangers[i] is not { IsOpen: true } danger) continue;
            if (danger.Answers.ElementAtOrDefault(slot) != null) answers = true;
            else if (FindTooDear(danger.Blow, hero, left) is { } asked) return asked;
        }
        if (answers) return null; // what is only announced waits for whoever does as they are asked
        if (cardAdviceService.IsKept(slot)) return null; // it says so itself
        KeptMana? announced = null;
        foreach (var foe in combatService.ActiveEnemies)
            if (GreatBlows.FindForetold(foe) is { } next) announced ??= FindTooDear(next, hero, left);
        return announced;
    }

    /// <summary>
    /// The cheapest other card that answers this blow, if so little mana does not pay for it. In a boss's last acts there always is some.
    /// </summary>
    private static KeptMana? FindTooDear(Ability blow, Character presser, float mana)
    {
        if (GreatBlows.IsPaidFor(blow)) return null;
        KeptMana? least = null;
        foreach (var hero in presser.OwningParty!.Members)
            if (hero != presser && FindAnswer(hero, blow) is { } card && !(card.ManaCost >= least?.Mana))
                least = new KeptMana(card.ManaCost, GreatBlows.CallTo(hero, blow)!.Value);
        return least?.Mana > mana ? least : null;
    }

    private static Ability? FindAnswer(Character hero, Ability blow) =>
        !hero.Stats.IsDead && GreatBlows.IsMeantFor(hero, blow) && hero.AbilitySet.Card is { } card && GreatBlows.IsInTime(card, blow) ? card : null;
}

/// <param name="Mana">What the answer costs.</param>
/// <param name="Call">What it does.</param>
public readonly record struct KeptMana(float Mana, BlowAnswer Call);
