using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

// A foe that knows a trick must not leave the player without any.
public static partial class GreatBlows
{
    /// <summary>Seconds that the player needs to see a card and press it.</summary>
    private const float Reaction = 1;

    /// <summary>
    /// Whether this ability could stop the blow, and no other card can that is ready or will be in time. A blow that has yet to begin may be asked for
    /// too: what players read between two blows should still be true when the next one comes.
    /// </summary>
    internal static bool IsLeftTo(Ability known, Ability blow, Character[] heroes) => AnswerTo(blow) == BlowAnswer.Stop && !IsAnswered(blow, heroes)
        && Array.FindAll(heroes, hero => CanHelp(hero, blow)) is [_, ..] helpers
        && Array.TrueForAll(helpers, hero => hero.AbilitySet.Card!.Guid == known.Guid);

    /// <summary>Whether no other hero who stands has a card that makes foes dizzy. Supercharges come too seldom to count.</summary>
    internal static bool IsOnlyStopper(Ability known, Character[] heroes) => !Array.Exists(heroes, hero => !hero.Stats.IsDead && hero.AbilitySet.Has(card =>
        card.Type.IsUsualCard() && card.Guid != known.Guid && Stuns(card)));

    /// <summary>What this foe winds up, or else has ready first.</summary>
    internal static Ability FindNext(BaseStats foe) => FindSoonest(foe) ?? Of(foe).MinBy(static blow => blow.RemainingChargeValue)!;

    /// <summary>Whether their card stops it. One that is ready counts until the end, also if the player lets it be.</summary>
    private static bool CanHelp(Character hero, Ability blow)
    {
        if (hero.Stats.IsDead || hero.AbilitySet.Card is not { } card || !Stuns(card)) return false;
        if (blow.State.Phase != AbilityPhase.Casting) // nobody knows where they will stand by then
            return card.State.Phase == AbilityPhase.Idle || card.ChargeModule.RemainingCharge + Reaction < blow.RemainingChargeValue + blow.CastTime;
        if (card.State.Phase == AbilityPhase.Idle) return card.IsAffordable && WouldStop(card, blow, blow.CastTime);
        return WouldStop(card, blow, blow.RemainingCharge - card.ChargeModule.RemainingCharge - Reaction);
    }
}
