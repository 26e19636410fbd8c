using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Abilities;

// Whoever does what a card says is never struck because of that. A blow that was announced waits then, and is announced anew. One that begins all
// the same takes so long that a card is back in time.
public static partial class GreatBlows
{
    /// <summary>Seconds in which players see that a card is back, and press it.</summary>
    private const float Noticed = 2;

    /// <summary>Whether somebody else still stands who can do what this blow asks for.</summary>
    internal static bool CanDoWithout(Character hero, Ability blow, Character[] heroes)
    {
        bool isOpenToAll = CallOf(blow) == BlowAnswer.Wait;
        foreach (var other in heroes)
            if (other != hero && !other.Stats.IsDead && (isOpenToAll || IsMeantFor(other, blow))) return true;
        return false;
    }

    /// <summary>
    /// Seconds until somebody can answer this blow, if its maker has to leave them time for that. None if a card is ready, or was spent although it
    /// asked to be kept. It is asked in every frame and uses no memory.
    /// </summary>
    /// <param name="isDue">It is due to everybody, whatever they have spent their cards on.</param>
    internal static float FindOwedTime(Ability blow, Party? party, bool isDue = false)
    {
        if (party == null || !IsAnnounced(blow) || AnswerTo(blow) == BlowAnswer.Wait) return 0;
        float soonest = float.PositiveInfinity;
        foreach (var hero in party.Members)
        {
            if (hero.Stats.IsDead || hero.AbilitySet.Card is not { } card || !IsMeantFor(hero, blow)) continue;
            if (card.Phase == AbilityPhase.Idle) return 0;
            float busy = card.Phase == AbilityPhase.Casting ? card.RemainingCharge : 0;
            soonest = MathF.Min(soonest, busy + card.ChargeModule.RemainingCharge + Noticed);
            isDue |= hero.IsOwedAnswer;
        }
        return isDue && float.IsFinite(soonest) ? soonest : 0;
    }

    /// <summary>Whether whoever could answer this blow is dizzy. It is asked in every frame and uses no memory.</summary>
    internal static bool IsHelpDizzy(Ability blow, Character[] heroes) => AnswerTo(blow) != BlowAnswer.Wait
        && !IsAnyHelp(blow, heroes, areDizzy: false) && IsAnyHelp(blow, heroes, areDizzy: true);

    /// <summary>Whether a foe has begun to ask for what nobody but this hero can still do: nothing makes them dizzy now.</summary>
    internal static bool IsLastHelp(Character hero, CombatService combat)
    {
        if (hero.OwningParty is not { } party) return false;
        foreach (var foe in combat.ActiveEnemies)
            if (FindSoonest(foe) is { } blow && AnswerTo(blow) != BlowAnswer.Wait && HelpOf(hero, blow) >= Help.InTime
                && !IsAnyHelp(blow, party.Members, areDizzy: false, besides: hero)) return true;
        return false;
    }

    private static bool IsAnyHelp(Ability blow, Character[] heroes, bool areDizzy, Character? besides = null)
    {
        foreach (var hero in heroes)
            if (hero != besides && hero.Stats.IsIncapacitated == areDizzy && HelpOf(hero, blow) >= Help.InTime) return true;
        return false;
    }
}
