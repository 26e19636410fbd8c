using Engine.Loop;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

// Not every great blow asks for a dizzy foe. What else answers one, and what must not be done about it.
public static partial class GreatBlows
{
    /// <summary>Seconds in which players still press what they had meant to before a foe began to wait for that.</summary>
    private const float Surprise = 1.2f;

    /// <summary>Metres by which fighters may still come closer to each other between a press and its strike.</summary>
    private const float Drift = 1;

    /// <summary>What has to be done about it.</summary>
    public static BlowAnswer AnswerTo(Ability blow)
    {
        foreach (var module in blow.OnChannelModules)
            if (module is AbilityBlowAnswerModule { Answer: var answer }) return answer;
        return BlowAnswer.Stop;
    }

    /// <summary>What answers it as a rule, also before its shield is up and when that is broken. Players tell great blows apart by that word.</summary>
    internal static BlowAnswer KindOf(Ability blow) => PutsUpShield(blow) ? BlowAnswer.Strike
        : AnswerTo(blow) is var answer and not BlowAnswer.Strike ? answer : BlowAnswer.Stop;

    /// <summary>What players are asked to do about it now, whether or not anybody can. Cards and signs say it.</summary>
    public static BlowAnswer CallOf(Ability blow) => AnswerTo(blow) is var answer and (BlowAnswer.Heal or BlowAnswer.Wait) ? answer
        : IsBarricaded(blow.AbilitySource.Stats!) ? BlowAnswer.Strike : BlowAnswer.Stop;

    /// <summary>What this ability would do about the blow if it were pressed now and were ready. Cards and signs say it.</summary>
    /// <param name="later">Seconds by which the press may come later.</param>
    public static BlowAnswer? FindUse(Ability answer, Ability blow, float later = 0)
    {
        if (AnswerTo(blow) == BlowAnswer.Wait) return Provokes(answer, blow.AbilitySource.Stats!) ? BlowAnswer.Wait : null;
        if (!Stops(answer, blow, later)) return null;
        return IsHealing(answer, blow) ? BlowAnswer.Heal : IsBarricaded(blow.AbilitySource.Stats!) ? BlowAnswer.Strike : BlowAnswer.Stop;
    }

    /// <summary>Whether this ability would provoke a foe that is better left alone for now.</summary>
    public static bool Provokes(Ability ability, BaseStats foe) => !foe.IsDead && IsProvokable(foe)
        && (Hits(ability, foe, Drift) || TouchesAround(ability, foe)
            || (ability.TargetModule is AbilityTargetGlobalModule && Strikes(ability) && IsJustOutOfReach(ability, foe)));

    /// <summary>Whether it does something to all foes around its hero, this one too, although it is for friends.</summary>
    private static bool TouchesAround(Ability ability, BaseStats foe) => ability.OnCastModules.Exists(static module => module is AbilityStatusOnFoesModule)
        && DistanceTo(foe, ability) <= ReachOf(ability) + Drift;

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
    internal static bool Threatens(Ability blow, BaseStats hero) => blow.AimedAt is { } target && (target == hero || (target.IsDead && blow.Rings.Exists(ring => ring.Marks(hero))));

    /// <summary>Whether the player has done anything since it began. Shields also break under plain blows.</summary>
    public static bool IsPlayersMerit(Ability blow, Party? party)
    {
        return party != null
            && (AnswerTo(blow) == BlowAnswer.Wait || party.PartyAbilitySet.Has(WasPressedSince) || party.Members.Any(hero => hero.AbilitySet.Has(WasPressedSince)));

        bool WasPressedSince(Ability card) => card.Type.IsCard() && card.BegunAt > blow.BegunAt;
    }

    /// <summary>Whether the player has had this hero heal since the blow began, however slowly it works.</summary>
    internal static bool IsHealedFor(Ability blow, AbstractAbilitySet healer) => healer is AbilitySet { Character: not null } hero
        && hero.Has(card => card.BegunAt >= blow.BegunAt && Rescue.Heals(card));

    /// <summary>Whether this foe waits for somebody to strike it. Until then it cannot be made dizzy.</summary>
    internal static bool IsProvokable(BaseStats foe) => FindSoonest(foe) is { } blow && AnswerTo(blow) == BlowAnswer.Wait;

    /// <summary>Whether its maker drops it as soon as any card strikes them.</summary>
    private static bool IsStoppedByStrikes(Ability blow) => AnswerTo(blow) == BlowAnswer.Strike || IsBarricaded(blow.AbilitySource.Stats!);

    private static bool IsHealing(Ability answer, Ability blow) =>
        AnswerTo(blow) == BlowAnswer.Heal && Rescue.Heals(answer, hero => Threatens(blow, hero));

    /// <summary>From the press until all of its strike has arrived there, and a little more.</summary>
    internal static float SecondsToReach(Ability ability, BaseStats foe) =>
        ability.CastTime + ability.OnCastModules.Select(module => module.SecondsTo(foe)).DefaultIfEmpty().Max() + Grace;

    private static bool IsJustOutOfReach(Ability ability, BaseStats foe) => DistanceTo(foe, ability) - ability.MaxRange is > 0 and < Drift;

    private static float DistanceTo(BaseStats foe, Ability ability) =>
        Vector3.Distance(ability.AbilitySource.AbilitySetTransform.Position, foe.Transform.Position);

    /// <summary>Whether it strikes this foe, as its target or beside it.</summary>
    /// <param name="margin">Metres around its area that count too.</param>
    private static bool Hits(Ability ability, BaseStats foe, float margin = 0)
    {
        if (!Strikes(ability)) return false;
        var targets = ability.FindTargets();
        bool spreads = targets.Length > 0 && ability.OnCastModules.Exists(static module => module is AbilityChainDamageModule);
        return spreads || Array.Exists(targets, target =>
            target == foe || (ability.ShapeSecondarySize > 0
                && Vector3.Distance(target.Transform.Position, foe.Transform.Position) < ability.ShapeSecondarySize + margin));
    }
}
