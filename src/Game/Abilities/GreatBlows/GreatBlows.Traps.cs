using Engine.Loop;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

// Some come only if somebody strikes their maker. Whoever waits is spared.
public static partial class GreatBlows
{
    /// <summary>Seconds in which players still press what they had meant to before a foe began to wait for that.</summary>
    private const float Surprise = 1.2f;

    /// <summary>Metres by which fighters may still come closer to each other between a press and its strike.</summary>
    private const float Drift = 1;

    /// <summary>Whether this foe waits for somebody to strike it. Until then it cannot be made dizzy.</summary>
    internal static bool IsProvokable(BaseStats foe) => FindSoonest(foe) is { } blow && AnswerTo(blow) == BlowAnswer.Wait;

    /// <summary>Whether this ability would provoke a foe that is better left alone for now.</summary>
    public static bool Provokes(Ability ability, BaseStats foe) => !foe.IsDead && IsProvokable(foe)
        && (Hits(ability, foe, Drift) || TouchesAround(ability, foe)
            || (ability.TargetModule is AbilityTargetGlobalModule && Strikes(ability) && IsJustOutOfReach(ability, foe)));

    /// <summary>Whether this ability would provoke a foe that nobody can have noticed yet.</summary>
    public static bool WouldBeSurprised(Ability ability, CombatService combat)
    {
        foreach (var foe in combat.ActiveEnemies)
            if (FindSoonest(foe) is { } blow && AnswerTo(blow) == BlowAnswer.Wait && IsSudden(blow) && Provokes(ability, foe)) return true;
        return false;
    }

    /// <summary>Whether it has only just begun.</summary>
    internal static bool IsSudden(Ability blow) => GameTime.Seconds - blow.BegunAt < Surprise;

    /// <summary>
    /// Whether it would make all foes around its hero dizzy, this one too, although it is for friends. What a healer only spills on them is no blow: friends
    /// may be healed at any time.
    /// </summary>
    private static bool TouchesAround(Ability ability, BaseStats foe) => ability.OnCastModules.Exists(static module => module is AbilityStatusOnFoesModule { Stuns: true })
        && DistanceTo(foe, ability) <= ReachOf(ability) + Drift;

    private static bool IsJustOutOfReach(Ability ability, BaseStats foe) => DistanceTo(foe, ability) - ability.MaxRange is > 0 and < Drift;
}
