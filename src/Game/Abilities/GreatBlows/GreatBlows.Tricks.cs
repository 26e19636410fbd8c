using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

// A charged card has a great trick in place of its usual one. That answers all that foes ask at this moment, whichever role they ask for and wherever
// they stand: two threats at once are what it is kept for.
public static partial class GreatBlows
{
    /// <summary>Whether this great trick ends that blow. Nobody has seen it before, so no foe knows it.</summary>
    internal static bool Overwhelms(Ability answer, Ability blow) => answer is { Type: AbilityType.SuperchargeAbility, AbilitySource.Character: not null }
        && blow.AbilitySource.Stats is { IsDead: false, IsThing: false } && AnswerTo(blow) != BlowAnswer.Wait;

    /// <summary>
    /// Whether it is a great trick that strikes a place: it answers foes wherever they stand, so it comes down where most of them do.
    /// </summary>
    internal static bool IsAimedAtCrowd(Ability card) => card is { Type: AbilityType.SuperchargeAbility, ShapeSecondarySize: > 0 };

    /// <summary>
    /// It strikes. Foes who only ask to be left alone calm down with the others, and whoever is buried gets out.
    /// </summary>
    internal static void AnswerAll(Ability trick, CombatService combat)
    {
        foreach (var friend in trick.AbilitySource.Character?.OwningParty?.Members ?? []) friend.Load?.SetHealth(0);
        Ability[] blows = [.. FindWoundUp(combat).Where(static blow => blow.AbilitySource.Stats is { IsThing: false })];
        if (!Array.Exists(blows, blow => Overwhelms(trick, blow))) return;
        foreach (var blow in blows) (blow.ChargeModule as AbilityGreatBlowChargeModule)?.WasOneOfAll = blows.Length > 1;
        foreach (var blow in blows)
            if (blow.Phase == AbilityPhase.Casting) Drop(blow); // twins go together
    }

    /// <summary>Whether a great trick has ended it together with others.</summary>
    public static bool WasOneOfAll(Ability blow) => blow.ChargeModule is AbilityGreatBlowChargeModule { WasOneOfAll: true };

    /// <summary>How many foes an ability strikes that strikes this one.</summary>
    internal static int CountStruck(Ability ability, BaseStats target, CombatService combat)
    {
        if (ability.TargetModule is AbilityTargetGlobalModule) return ability.FindTargets().Count(static foe => !foe.IsThing);
        int struck = 0;
        foreach (var foe in combat.ActiveEnemies)
            if (foe == target || (foe is { IsDead: false, IsThing: false } && IsBeside(target, foe, ability))) struck++;
        return struck;
    }
}
