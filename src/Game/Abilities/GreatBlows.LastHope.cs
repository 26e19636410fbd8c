using Talvik.Entities;

namespace Talvik.Abilities;

// A foe that knows a trick must not leave the player without any.
public static partial class GreatBlows
{
    /// <summary>Seconds that the player needs to see a card and press it.</summary>
    private const float Reaction = 1;

    /// <summary>Whether this ability could stop the blow, and no other card can that is ready or will be in time.</summary>
    internal static bool IsLeftTo(Ability known, Ability blow, Character[] heroes) => AnswerTo(blow) == BlowAnswer.Stop && !IsAnswered(blow, heroes)
        && Array.Exists(heroes, hero => hero.AbilitySet.Has(card => card.Guid == known.Guid && CanCome(card, hero, blow)))
        && !Array.Exists(heroes, hero => hero.AbilitySet.Has(card => card.Guid != known.Guid && CanCome(card, hero, blow)));

    /// <summary>Whether no other hero who stands has a card that makes foes dizzy. Supercharges come too seldom to count.</summary>
    internal static bool IsOnlyStopper(Ability known, Character[] heroes) => !Array.Exists(heroes, hero => !hero.Stats.IsDead && hero.AbilitySet.Has(card =>
        card.Type is AbilityType.PhysicalAbility or AbilityType.MagicalAbility && card.Guid != known.Guid && Stuns(card)));

    /// <summary>One that is ready counts until the end, also if the player lets it be. A full supercharge takes the place of its hero's usual card.</summary>
    private static bool CanCome(Ability card, Character hero, Ability blow)
    {
        if (hero.Stats.IsDead || !Stuns(card) || card.Type is AbilityType.BasicAttack or AbilityType.PassiveAbility) return false;
        bool isSupercharge = card.Type == AbilityType.SuperchargeAbility;
        if (isSupercharge != hero.AbilitySet.Has(static other => other is { Type: AbilityType.SuperchargeAbility, ChargeModule.Progress: >= 1 })) return false;
        if (card.State.Phase == AbilityPhase.Idle) return card.IsAffordable && WouldStop(card, blow, blow.CastTime);
        return WouldStop(card, blow, blow.RemainingCharge - card.ChargeModule.RemainingCharge - Reaction);
    }
}
