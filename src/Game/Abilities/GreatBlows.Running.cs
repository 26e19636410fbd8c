using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

// Whoever stands too far from a great blow to stop it runs there first, if there is time for it.
public static partial class GreatBlows
{
    /// <summary>Metres that a hero comes nearer than their ability reaches: somebody may be pushed before it strikes.</summary>
    private const float Closer = 0.6f;

    /// <summary>How much longer they take than on a straight way at full speed.</summary>
    private const float Detour = 1.2f;

    /// <summary>Seconds for which a blow waits longer than its runner should need: a great foe may stand in their way.</summary>
    private const float Allowance = 2;

    /// <summary>The next great blow that this ability would stop, if its hero has to run there first.</summary>
    public static Ability? FindOneToRunTo(Ability answer, CombatService combat, Character[] heroes) =>
        FindWoundUp(combat).Where(blow => Stops(answer, blow) && !IsAnswered(blow, heroes)).MinBy(static blow => blow.RemainingCharge) is { } next
        && !Suits(answer, next) && !Stuns(answer, next.AbilitySource.Stats!) ? next : null;

    /// <summary>Whether this ability would stop a blow for which nobody else has been pressed.</summary>
    public static bool IsAnyLeftTo(Ability answer, CombatService combat, Character[] heroes) =>
        FindWoundUp(combat).Any(blow => Stops(answer, blow) && !IsAnswered(blow, heroes) && !IsWasted(blow, heroes));

    /// <summary>Has the blow wait for a hero who sets out to it now: they may have to turn round first, and to go round somebody.</summary>
    public static void AwaitRunner(Ability answer, Ability blow)
    {
        NoteLate(blow);
        blow.HoldBack(SecondsToRun(answer, blow.AbilitySource.Stats!) + Allowance);
    }

    /// <summary>Whether the hero has run far enough to cast it.</summary>
    public static bool HasArrived(Ability answer, Ability blow) =>
        blow.AbilitySource.Stats is { } foe && Stuns(answer, foe) && DistanceTo(foe, answer) <= ReachOf(answer) - Closer;

    /// <summary>Never for those who are near enough and would strike somebody else all the same.</summary>
    private static float SecondsToRun(Ability answer, BaseStats foe)
    {
        if (foe.IsDead || answer.AbilitySource.Character is not { } hero) return float.PositiveInfinity;
        float missing = DistanceTo(foe, answer) - ReachOf(answer);
        return missing > 0 ? (missing + Closer) * Detour / hero.Stats.GetStatValue(Stat.MoveSpeed) : float.PositiveInfinity;
    }

    /// <summary>Metres within which it stuns. What stuns nobody has no need to go anywhere.</summary>
    private static float ReachOf(Ability answer) => answer.OnCastModules.Concat(answer.OnHitModules)
        .Where(static module => module.Stuns).Select(static module => module.Range).DefaultIfEmpty(float.PositiveInfinity).Max();
}
