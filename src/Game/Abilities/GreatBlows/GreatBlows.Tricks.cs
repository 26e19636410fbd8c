using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Abilities;

// A charged card has a great trick in place of its usual one. That answers all that foes ask at this moment, whichever role they ask for and wherever
// they stand, and what they have announced together with that: two threats are what it is kept for.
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
        foreach (var blow in blows)
        {
            if (blow.ChargeModule is not AbilityGreatBlowChargeModule ring) continue;
            (ring.WasOneOfAll, ring.WasForced) = (blows.Length > 1, trick.AbilitySource.Character?.Config.Role != CharacterRole.Healer);
            ring.EndWithSecond();
        }
        foreach (var blow in blows)
            if (blow.Phase == AbilityPhase.Casting) Drop(blow); // twins go together
    }

    /// <summary>Whether a great trick has ended it together with others.</summary>
    public static bool WasOneOfAll(Ability blow) => blow.ChargeModule is AbilityGreatBlowChargeModule { WasOneOfAll: true };

    /// <summary>Whether a great trick has ended it that heals nobody.</summary>
    public static bool WasForced(Ability blow) => blow.ChargeModule is AbilityGreatBlowChargeModule { WasForced: true };

    /// <summary>All foes whom an ability strikes that strikes this one.</summary>
    private static BaseStats[] FindStruck(Ability ability, BaseStats target, CombatService combat) => ability.TargetModule is AbilityTargetGlobalModule
        ? Array.FindAll(ability.FindTargets(), static foe => !foe.IsThing)
        : Array.FindAll(combat.ActiveEnemies, foe => foe == target || (foe is { IsDead: false, IsThing: false } && IsBeside(target, foe, ability)));

    /// <summary>
    /// The part that each foe gets of all that a great trick takes. They share it evenly, but what nobody needs to fell the weak goes to the others.
    /// </summary>
    /// <param name="harmTo">What all of it would do to a foe, before defence.</param>
    internal static Dictionary<BaseStats, float> ShareOut(
        Ability trick, BaseStats target, int sharedBy, Func<BaseStats, float> harmTo, CombatService combat)
    {
        var struck = FindStruck(trick, target, combat);
        float even = 1f / Math.Clamp(struck.Length, 1, sharedBy);
        var falling = Array.FindAll(struck, foe => foe.FallsTo(even * harmTo(foe)));
        float left = falling.Sum(foe => even - foe.HarmToFell / harmTo(foe)) / Math.Max(1, struck.Length - falling.Length);
        return struck.ToDictionary(static foe => foe, foe => Array.IndexOf(falling, foe) >= 0 ? even : MathF.Min(1, even + left));
    }
}
