using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

// Where a ring comes to lie while another one is there. On each other, nobody could tell whose is whose.
public static partial class GreatBlows
{
    /// <summary>Whom it is to go after: the target, or whoever stands furthest from the other rings if it would touch one there.</summary>
    internal static BaseStats FindClearAim(Ability blow, BaseStats target, List<Character> heroes, CombatService combat)
    {
        if (blow.CastType != AbilityCastType.AbilityPosition || !BlowRing.HitsAllInside(blow) || IsAfterOne(blow)) return target;
        var (best, least) = (target, OverlapAt(target, blow, combat));
        foreach (var hero in heroes)
            if (least > 0 && !hero.Stats.IsDead && blow.CanCast(hero.Stats) && OverlapAt(hero.Stats, blow, combat) is var overlap && overlap < least)
                (best, least) = (hero.Stats, overlap);
        return best;
    }

    /// <summary>
    /// Adds the rings of all great blows that are wound up, or still come down: some do so three times. It is asked often and uses no memory.
    /// </summary>
    internal static void NoteRings(CombatService combat, List<BlowRing> rings)
    {
        foreach (var foe in combat.ActiveEnemies)
            if ((FindSoonest(foe) ?? FindFalling(foe)) is { } blow) rings.AddRange(blow.Rings);
    }

    private static Ability? FindFalling(BaseStats foe) =>
        foe.ComponentCache.GetCachedComponent<AbilitySet>()?.Find(static ability => ability.Rings.Exists(static ring => !ring.IsOver));

    /// <summary>Metres by which its ring around this hero would reach into another one.</summary>
    private static float OverlapAt(BaseStats hero, Ability blow, CombatService combat)
    {
        float most = 0;
        foreach (var foe in combat.ActiveEnemies)
            if (FindSoonest(foe) is { } other && BlowRing.HitsAllInside(other))
                foreach (var ring in other.Rings)
                    most = MathF.Max(most, blow.ShapeSecondarySize + other.ShapeSecondarySize
                        - Vector3.Distance(hero.Transform.Position, ring.Transform.Position));
        return most;
    }
}
