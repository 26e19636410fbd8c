using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

// Some are stopped by healing whom they are aimed at.
public static partial class GreatBlows
{
    /// <summary>
    /// Whether a foe is after this hero whom healing keeps from it: what heals friends goes there first. It is asked in every frame and uses no memory.
    /// </summary>
    internal static bool AwaitsHealing(BaseStats hero, Ability ability, CombatService combat)
    {
        if ((ability.TargetType & AbilityTargetType.Ally) == 0 || hero.HealthShare >= 1 || ability.AbilitySource.Character == null
            || !ability.OnCastModules.Exists(static module => module is AbilityHealingModule)) return false;
        foreach (var foe in combat.ActiveEnemies)
            if (FindSoonest(foe) is { } blow && blow.AimedAt == hero && AnswerTo(blow) == BlowAnswer.Heal) return true;
        return false;
    }

    /// <summary>Whether it is aimed at this hero. Once its target has fallen, that is whoever else its ring marks.</summary>
    internal static bool Threatens(Ability blow, BaseStats hero) => blow.AimedAt is { } target
        && (target == hero || (target.IsDead && IsMarked(hero, blow)));

    /// <summary>Apart from <see cref="Threatens"/>, which is asked in every frame and would need memory for this question each time.</summary>
    internal static bool IsMarked(BaseStats hero, Ability blow) => blow.Rings.Exists(ring => ring.Marks(hero));

    /// <summary>Each card of a healer does it, however slowly it works.</summary>
    private static bool IsHealing(Ability answer, Ability blow) => CallOf(blow) == BlowAnswer.Heal
        && (answer.AbilitySource.Character == null ? Rescue.Heals(answer, hero => Threatens(blow, hero)) : IsMeantFor(answer, blow));
}
