using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

// A foe that knows a trick must not leave the player without any.
public static partial class GreatBlows
{
    /// <summary>Whether no other hero who stands has a card that makes foes dizzy. Supercharges come too seldom to count.</summary>
    internal static bool IsOnlyStopper(Ability known, Character[] heroes) => !Array.Exists(heroes, hero => !hero.Stats.IsDead && hero.AbilitySet.Has(card =>
        card.Type is AbilityType.PhysicalAbility or AbilityType.MagicalAbility && card.Guid != known.Guid && Stuns(card)));

    /// <summary>Whether the great blow that this foe has ready first can be answered without making it dizzy.</summary>
    internal static bool AsksForSomethingElseNext(BaseStats foe) =>
        Of(foe).MinBy(static blow => blow.RemainingChargeValue) is { } next && AnswerTo(next) != BlowAnswer.Stop;
}
