using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

// How far, how fast and how hard abilities strike.
public static partial class GreatBlows
{
    /// <summary>Seconds that a card may need longer to strike than it should.</summary>
    private const float Grace = 0.2f;

    /// <summary>Whether this card stops great blows.</summary>
    public static bool Stuns(Ability answer) =>
        answer.OnCastModules.Exists(static module => module.Stuns) || answer.OnHitModules.Exists(static module => module.Stuns);

    /// <summary>Whether it would reach this foe now. Of one that is under way it tells whether it will.</summary>
    private static bool Stuns(Ability answer, BaseStats foe) =>
        answer.OnCastModules.Exists(module => (module.IsActive || answer.State.Phase != AbilityPhase.InProgress) && module.WouldStun(foe))
        || answer.OnHitModules.Exists(module => module.WouldStun(foe));

    internal static bool Strikes(Ability ability, float atLeast = 0) => ability.TargetType.HasFlag(AbilityTargetType.Enemy)
        && ability.OnCastModules.Concat(ability.OnHitModules)
            .Any(module => module is AbilityDamageModule hit && hit.DamageMultplier >= atLeast);

    /// <summary>
    /// Whether nothing would come of it, since nothing hurts any foe before something else has happened: it answers neither what they ask for nor
    /// what they will ask in a moment, and mends or shields nobody. A press costs nothing then. Whoever sets off a trap is
    /// not spared. It is asked often and uses no memory.
    /// </summary>
    public static bool IsInVain(Ability ability, CombatService combat)
    {
        if (IsOfHealer(ability) || ((ability.TargetType & AbilityTargetType.Enemy) == 0 && Rescue.Saves(ability))) return false;
        if (ability.AbilitySource.Character is { } hero && FindNextCallTo(hero, combat) != null) return false;
        bool isAnySheltered = false;
        foreach (var foe in combat.ActiveEnemies)
        {
            if (foe.IsDead) continue;
            if (FindSoonest(foe) is { } blow && FindUse(ability, blow) != null) return false;
            if (foe.IsThing) continue;
            if (!foe.IsSheltered) return false;
            isAnySheltered = true;
        }
        return isAnySheltered;
    }

    /// <summary>Whether it strikes this foe, as its target or beside it.</summary>
    private static bool Hits(Ability ability, BaseStats foe)
    {
        if (!Strikes(ability)) return false;
        var targets = ability.FindTargets();
        bool spreads = targets.Length > 0 && ability.OnCastModules.Exists(static module => module is AbilityChainDamageModule);
        return spreads || Array.Exists(targets, target => target == foe || IsBeside(target, foe, ability));
    }

    /// <summary>Whether a strike at the one also hits the other.</summary>
    internal static bool IsBeside(BaseStats target, BaseStats other, Ability ability) => ability.ShapeSecondarySize > 0
        && Vector3.Distance(target.Transform.Position, other.Transform.Position) < ability.ShapeSecondarySize;

    /// <summary>From the press until all of its strike has arrived there, and a little more.</summary>
    internal static float SecondsToReach(Ability ability, BaseStats foe) =>
        ability.CastTime + ability.OnCastModules.Select(module => module.SecondsTo(foe)).DefaultIfEmpty().Max() + Grace;

    private static float DistanceTo(BaseStats foe, Ability ability) =>
        Vector3.Distance(ability.AbilitySource.AbilitySetTransform.Position, foe.Transform.Position);

    /// <summary>Metres within which it strikes foes, and makes them dizzy if it does that.</summary>
    private static float ReachOf(Ability answer) => answer.OnCastModules.Concat(answer.OnHitModules)
        .Where(static module => module.Stuns).Select(static module => module.Range).DefaultIfEmpty(answer.MaxRange).Max();

    /// <summary>What a strike of it takes from a shield, on average.</summary>
    private static float StrengthOf(Ability ability) => (ability.AbilitySource.Stats?.GetStatValue(Stat.Attack) ?? 0)
        * ability.OnCastModules.Concat(ability.OnHitModules)
            .Max(static module => module is AbilityDamageModule hit ? hit.DamageMultplier : 0);
}
