using Talvik.Entities;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

// No foe is to leave the player without anything to do about its great blow.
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
        bool isWoundUp = blow.State.Phase == AbilityPhase.Casting;
        return card.State.Phase == AbilityPhase.Idle ? !isWoundUp || card.IsAffordable
            : card.ChargeModule.RemainingCharge + Reaction < (isWoundUp ? blow.RemainingCharge : blow.RemainingChargeValue + blow.CastTime);
    }

    /// <summary>
    /// Whether nothing is ready against this blow, if it began now. Of several heroes who stop blows one could have been kept for it, unless that was in
    /// another fight. Where nobody does, whatever saves somebody is an answer. It is asked in every frame and uses no memory.
    /// </summary>
    /// <param name="isFirst">Of the fight.</param>
    internal static bool IsBeyondHelp(Ability blow, Party party, bool isFirst)
    {
        var answer = AnswerTo(blow);
        int stoppers = 0;
        foreach (var hero in party.Members)
            if (!hero.Stats.IsDead && hero.AbilitySet.Card is { } card && Stuns(card)) stoppers++;
        if ((stoppers > 1 && !isFirst) || answer == BlowAnswer.Wait || !IsAnnounced(blow)) return false;
        bool isBroken = answer == BlowAnswer.Strike || PutsUpShield(blow), isHealed = answer == BlowAnswer.Heal || stoppers == 0;
        foreach (var hero in party.Members)
        {
            if (hero.Stats.IsDead || hero.AbilitySet.Card is not { } card || !card.CanCast(target: null)) continue;
            if (Stuns(card) || (isBroken && (card.TargetType & AbilityTargetType.Enemy) != 0) || (isHealed && Rescue.Saves(card))) return false;
        }
        if (!isHealed) return true;
        foreach (var potion in party.PartyAbilitySet.PotionAbilities)
            if (potion.CanCast(target: null) && Rescue.Saves(potion)) return false;
        return party.PartySummonAbility?.CanCast(target: null) != true;
    }
}
