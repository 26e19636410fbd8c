using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

// Behind a shield nobody gets dizzy. A great blow from there is over as soon as the shield breaks.
public static partial class GreatBlows
{
    /// <summary>Seconds from a lesson about a shield to the press that it asks for.</summary>
    private const float TimeToHit = 2;

    /// <summary>Seconds between two plain blows of a hero.</summary>
    private const float BetweenPlainBlows = 1.4f;

    /// <summary>Whether nothing stops the great blow that this foe winds up until its shield is broken. Then everybody had better strike it.</summary>
    internal static bool IsBarricaded(BaseStats foe) => foe.Shield > 0 && WarinessOf(foe) != null && WindsUp(foe);

    /// <summary>Any card that strikes such a shield breaks it, however thick it is: no card that was asked for is in vain.</summary>
    internal static void BreakShield(BaseStats foe)
    {
        if (IsBarricaded(foe)) foe.ModifyShield(-foe.Shield);
    }

    /// <summary>Whether the shield of its maker withstands plain blows long enough for the player to read that cards break it, and to press one.</summary>
    public static bool LeavesTimeToHit(Ability blow, IEnumerable<Character> heroes) => blow.AbilitySource.Stats is { } foe
        && heroes.Sum(hero => PlainHarmTo(foe, hero)) * TimeToHit < foe.Shield;

    /// <summary>Whether it ends just now because that shield breaks.</summary>
    public static bool IsBreaking(Ability blow) => blow.AbilitySource.Stats is { } foe && WarinessOf(foe) is { IsBreaking: true };

    /// <summary>Whether it puts up a shield for its maker, which lasts as long as the blow is wound up.</summary>
    internal static bool PutsUpShield(Ability blow) => blow.OnChannelModules.Exists(static module => module is AbilityShieldModule);

    /// <summary>What a strike of it takes from a shield, on average.</summary>
    private static float StrengthOf(Ability ability) => (ability.AbilitySource.Stats?.GetStatValue(Stat.Attack) ?? 0)
        * ability.OnCastModules.Concat(ability.OnHitModules).Max(static module => module is AbilityDamageModule hit ? hit.DamageMultplier : 0);

    /// <summary>What a second of plain blows takes from it, if that is whom the hero fights.</summary>
    private static float PlainHarmTo(BaseStats foe, Character hero) =>
        !hero.Stats.IsIncapacitated && hero.ComponentCache.GetCachedComponent<TargetTracker>()?.Target == foe
            ? hero.Stats.GetStatValue(Stat.Attack) / BetweenPlainBlows : 0;
}
