using Talvik.Entities;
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
}
