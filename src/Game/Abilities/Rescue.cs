using Engine.Loop;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Which cards and potions heal or shield, and whom.</summary>
public static class Rescue
{
    /// <summary>Seconds that a healing has to work before another one is asked for.</summary>
    private const float Works = 2;

    /// <summary>Whether this card would heal a hero who needs help, or shield one who has no shield.</summary>
    public static bool Helps(Ability card) => Heals(card, static hero => hero.NeedsHelp) || Shields(card, static hero => hero.NeedsHelp);

    /// <summary>Whether this card would heal or shield that hero.</summary>
    internal static bool Helps(Ability card, BaseStats whom) => Heals(card, hero => hero == whom) || Shields(card, hero => hero == whom);

    /// <summary>Whether the party has a potion that it can drink for somebody who needs help.</summary>
    public static bool HasPotion(Party party) =>
        party.PartyAbilitySet.PotionAbilities.Any(static potion => potion.CanCast(target: null) && Helps(potion));

    /// <summary>Whether a hero, a potion or a summon has just done what they can.</summary>
    public static bool IsUnderway(Party party) => HasJustBegun(party, static help => Heals(help) || Saves(help));

    /// <summary>The same, if that heals: after a shield somebody still has as little health as before.</summary>
    public static bool IsHealingUnderway(Party party) => HasJustBegun(party, Heals);

    /// <summary>Whether it heals or shields by itself.</summary>
    internal static bool Saves(Ability card) =>
        card.Type.IsCard() && card.OnCastModules.Exists(static module => module is AbilityHealingModule or AbilityShieldModule);

    /// <summary>Whether this card would heal such a hero if it were pressed now.</summary>
    public static bool Heals(Ability card, Predicate<BaseStats> whom) =>
        card.Type.IsCard() && HealingOf(card).Any(heal => Array.Exists(heal.FindTargets(), whom));

    /// <summary>Healers also send somebody who heals.</summary>
    private static bool SendsHealer(Ability card) => GreatBlows.IsOfHealer(card)
        && card.OnCastModules.Exists(static module => module is AbilitySpawnEntityModule);

    /// <summary>Whether this card would shield such a hero, who has no shield yet. Some strike foes, and shield only whoever plays them.</summary>
    public static bool Shields(Ability card, Predicate<BaseStats> whom) => card.Type.IsCard()
        && card.OnCastModules.OfType<AbilityShieldModule>()
            .Any(shield => Array.Exists(shield.FindShielded(), hero => hero.Shield <= 0 && whom(hero)));

    internal static bool Heals(Ability card) => card.Type.IsCard() && HealingOf(card).Any();

    private static bool HasJustBegun(Party party, Predicate<Ability> what)
    {
        return Array.Exists(party.Members, hero => hero.AbilitySet.Has(IsNew)) || party.PartyAbilitySet.Has(IsNew);

        bool IsNew(Ability help) => help.BegunAt > GameTime.Seconds - Works && what(help);
    }

    /// <summary>The card's ability itself if it heals, and what its hero has learnt to heal by along with it.</summary>
    private static IEnumerable<Ability> HealingOf(Ability card) => (card.AbilitySource.Character?.AbilitySet.Abilities ?? [])
        .Where(other => other is PassiveAbility { PassiveTriggerModule: AbilityOnCastAbilityTriggerModule trigger } && trigger.Follows(card))
        .Prepend(card).Where(static ability => SendsHealer(ability) || ability.OnCastModules.Exists(static module => module is AbilityHealingModule));
}
