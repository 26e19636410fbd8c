using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

// Behind a shield nobody gets dizzy. A great blow from there is over as soon as the shield breaks.
public static partial class GreatBlows
{
    /// <summary>The share of a shield that an ability has to take away, or it would not be missed.</summary>
    private const float LeastHelp = 0.1f;

    /// <summary>How much more than the shield the squad must be able to break: somebody always falls, gets dizzy or strikes another foe.</summary>
    private const float Reserve = 1.4f;

    /// <summary>Seconds from a lesson about a shield to the press that it asks for.</summary>
    private const float TimeToHit = 2;

    /// <summary>Seconds between two plain blows of a hero.</summary>
    private const float BetweenPlainBlows = 1.4f;

    /// <summary>
    /// Whether this ability helps to break the shield of the blow's maker, and the squad can do it in time. A shield that was put up for the blow is
    /// there to be broken, so all that strikes it helps.
    /// </summary>
    /// <param name="later">Seconds by which the press may come later.</param>
    public static bool ClearsTheWay(Ability answer, Ability blow, float later = 0)
    {
        if (blow.AbilitySource.Stats is not { } foe || WarinessOf(foe) is not { IsShielded: true } || !Hits(answer, foe)) return false;
        if (SecondsToReach(answer, foe) + later >= blow.RemainingCharge) return false;
        if (PutsUpShield(blow)) return true;
        if (StrengthOf(answer) < LeastHelp * foe.Shield) return false;
        float harm = 0;
        foreach (var hero in answer.AbilitySource.Character?.OwningParty?.Members ?? []) harm += HarmTo(foe, hero, blow.RemainingCharge - later);
        return harm > Reserve * foe.Shield;
    }

    /// <summary>Whether this foe winds up a great blow behind a shield that it has put up for it. Then everybody had better strike it.</summary>
    internal static bool IsBarricaded(BaseStats foe) => foe.Shield > 0 && FindSoonest(foe) is { } blow && PutsUpShield(blow);

    /// <summary>A card that strikes such a shield halves it first: plain blows alone take too long, and no card that was asked for is in vain.</summary>
    internal static void Crack(BaseStats foe)
    {
        if (IsBarricaded(foe)) foe.ModifyShield(-foe.Shield / 2);
    }

    /// <summary>Whether the shield of its maker withstands plain blows long enough for the player to read that cards break it, and to press one.</summary>
    public static bool LeavesTimeToHit(Ability blow, IEnumerable<Character> heroes) => blow.AbilitySource.Stats is { } foe
        && heroes.Sum(hero => PlainHarmTo(foe, hero, TimeToHit)) < foe.Shield;

    /// <summary>Whether it puts up a shield for its maker, which lasts as long as the blow is wound up.</summary>
    internal static bool PutsUpShield(Ability blow) => blow.OnChannelModules.Exists(static module => module is AbilityShieldModule);

    /// <summary>What a strike of it takes from a shield, on average.</summary>
    private static float StrengthOf(Ability ability) => (ability.AbilitySource.Stats?.GetStatValue(Stat.Attack) ?? 0)
        * ability.OnCastModules.Concat(ability.OnHitModules).Max(static module => module is AbilityDamageModule hit ? hit.DamageMultplier : 0);

    /// <summary>By plain blows, if that is whom the hero fights, and by one ability that is ready or under way.</summary>
    private static float HarmTo(BaseStats foe, Character hero, float seconds)
    {
        if (hero.Stats.IsIncapacitated) return 0;
        float most = 0;
        foreach (var ability in hero.AbilitySet.ActionList)
        {
            if (ability.Type is AbilityType.BasicAttack or AbilityType.PassiveAbility || !Hits(ability, foe)) continue;
            if (ability.IsFiring || (ability.CanCast(target: null) && SecondsToReach(ability, foe) < seconds)) most = MathF.Max(most, StrengthOf(ability));
        }
        return most + PlainHarmTo(foe, hero, seconds);
    }

    private static float PlainHarmTo(BaseStats foe, Character hero, float seconds) =>
        !hero.Stats.IsIncapacitated && hero.ComponentCache.GetCachedComponent<TargetTracker>()?.Target == foe
            ? hero.Stats.GetStatValue(Stat.Attack) * seconds / BetweenPlainBlows : 0;
}
