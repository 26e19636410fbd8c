using Talvik.Stats;

namespace Talvik.Abilities;

// Behind a shield nobody gets dizzy. A great blow from there is over as soon as the shield breaks.
public static partial class GreatBlows
{
    /// <summary>Whether this ability helps to break the shield of the blow's maker in time.</summary>
    /// <param name="later">Seconds by which the press may come later.</param>
    public static bool ClearsTheWay(Ability answer, Ability blow, float later = 0) =>
        blow.AbilitySource.Stats is { } foe && IsBarricaded(foe) && Hits(answer, foe) && SecondsToReach(answer, foe) + later < blow.RemainingCharge;

    /// <summary>Whether nothing stops the great blow that this foe winds up until its shield is broken. Then everybody had better strike it.</summary>
    internal static bool IsBarricaded(BaseStats foe) => foe.Shield > 0 && WarinessOf(foe) != null && FindSoonest(foe) != null;

    /// <summary>A card that strikes such a shield halves it first: plain blows alone take too long, and no card that was asked for is in vain.</summary>
    internal static void Crack(BaseStats foe)
    {
        if (IsBarricaded(foe)) foe.ModifyShield(-foe.Shield / 2);
    }

    /// <summary>Whether it puts up a shield for its maker, which lasts as long as the blow is wound up.</summary>
    internal static bool PutsUpShield(Ability blow) => blow.OnChannelModules.Exists(static module => module is AbilityShieldModule);

    /// <summary>What a strike of it takes from a shield, on average.</summary>
    private static float StrengthOf(Ability ability) => (ability.AbilitySource.Stats?.GetStatValue(Stat.Attack) ?? 0)
        * ability.OnCastModules.Concat(ability.OnHitModules).Max(static module => module is AbilityDamageModule hit ? hit.DamageMultplier : 0);
}
