using Talvik.Abilities;
using Talvik.Entities;

namespace Fights;

/// <summary>Finds among the abilities of somebody those that players think of.</summary>
public static class Abilities
{
    /// <summary>The one that makes a hero special.</summary>
    public static Ability Own(this Character hero) => hero.AbilitySet.UsualCard!;

    /// <summary>Plain attack, own ability or supercharge. All else is none of them.</summary>
    public static int? Kind(AbilityType? type) => type switch
    {
        AbilityType.BasicAttack => 0,
        AbilityType.PhysicalAbility or AbilityType.MagicalAbility => 1,
        AbilityType.SuperchargeAbility => 2,
        _ => null,
    };
}
