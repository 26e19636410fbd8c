using Engine.Navigation;
using Talvik.Entities;

namespace Talvik.Abilities;

// Some great blows hurt nobody. Then there is no need for an alarm.
public static partial class GreatBlows
{
    /// <summary>Whether it only makes foes feel better.</summary>
    public static bool OnlyHeals(Ability blow) =>
        !blow.TargetType.HasFlag(AbilityTargetType.Enemy) && blow.OnCastModules.Exists(static module => module is AbilityHealingModule);

    /// <summary>Whether it comes down on a place where none of these heroes stands, or walks by then.</summary>
    public static bool IsWasted(Ability blow, Character[] heroes) => AnswerTo(blow) is BlowAnswer.Stop or BlowAnswer.Strike
        && blow is { CastType: AbilityCastType.AbilityPosition, TargetModule: not AbilityTargetGlobalModule }
        && !Array.Exists(heroes, hero => !hero.Stats.IsDead && PassesThrough(hero, blow));

    private static bool PassesThrough(Character hero, Ability blow)
    {
        float seconds = blow.Phase == AbilityPhase.Casting ? blow.RemainingCharge : 0;
        var way = (hero.Object.Get<Walker>()?.Velocity ?? Vector3.Zero) * seconds;
        var toCentre = (blow.TargetModule.TargetPosition - hero.Stats.Transform.Position) with { Y = 0 };
        float nearest = way == Vector3.Zero ? 0 : Math.Clamp(Vector3.Dot(toCentre, way) / way.LengthSquared(), 0, 1);
        return (toCentre - nearest * way).Length() < blow.ShapeSecondarySize + Toes;
    }
}
