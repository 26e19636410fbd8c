using Engine.Loop;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

// Whoever was pressed in time stops it: it waits for their strike, and for whoever stands too far away and runs there first.
public static partial class GreatBlows
{
    /// <summary>Seconds from the call of a summon, or the first sip of a potion, until its deed has reached everybody.</summary>
    private const float HelpArrives = 1.1f;

    /// <summary>Metres that a hero comes nearer than their ability reaches: somebody may be pushed before it strikes.</summary>
    private const float Closer = 0.6f;

    /// <summary>Metres from whoever they run to at which they come no nearer.</summary>
    private const float Beside = 1.8f;

    /// <summary>Seconds for which it waits for a strike that should have arrived.</summary>
    private const float Doubt = 0.3f;

    /// <summary>How much longer they take than on a straight way at full speed.</summary>
    private const float Detour = 1.2f;

    /// <summary>Seconds for which a blow waits longer than its runner should need: a great foe may stand in their way.</summary>
    private const float Allowance = 2;

    /// <summary>Has each blow wait that this ability answers, which was cast just now: it may need a moment to strike.</summary>
    public static void HoldBack(Ability answer, CombatService combat)
    {
        foreach (var blow in FindWoundUp(combat))
        {
            if (!IsOnItsWay(answer, blow)) continue;
            NoteLate(blow);
            float seconds = SecondsToReach(answer, blow.AbilitySource.Stats!) + Doubt;
            blow.HoldBack(seconds);
            foreach (var twin in FindTwins(blow))
            {
                NoteLate(twin);
                twin.HoldBack(seconds);
            }
        }
    }

    /// <summary>
    /// Has each blow wait for an ally whom the player has just called, and for a potion: whoever presses before it falls is helped in time.
    /// </summary>
    public static void AwaitHelp(CombatService combat)
    {
        foreach (var blow in FindWoundUp(combat))
            if (AnswerTo(blow) != BlowAnswer.Wait) blow.HoldBack(HelpArrives);
    }

    /// <summary>
    /// Has the blow wait for a hero who sets out to it now, and those that they will stop with it: they may have to turn round first, and to go
    /// round somebody.
    /// </summary>
    public static void AwaitRunner(Ability answer, Ability blow, CombatService combat)
    {
        float seconds = SecondsToRun(answer, blow) + Allowance;
        foreach (var other in FindWoundUp(combat))
        {
            if (other != blow && !AreTwins(blow, other) && !IsStoppedWith(blow, other, answer)) continue;
            NoteLate(other);
            other.HoldBack(seconds);
        }
    }

    /// <summary>The next great blow that this ability stops, if its hero has to run there first, or to end something else.</summary>
    public static Ability? FindOneToRunTo(Ability answer, CombatService combat, Character[] heroes) => FindNextFor(answer, combat, heroes) is { } next
        && (IsBusy(answer) || (!ComesFromAfar(answer, next) && !IsNear(answer, next.AbilitySource.Stats!))) ? next : null;

    /// <summary>Whether this ability would stop a blow for which nobody else has been pressed.</summary>
    public static bool IsAnyLeftTo(Ability answer, CombatService combat, Character[] heroes) =>
        FindNextFor(answer, combat, heroes) is { } next && !IsWasted(next);

    /// <summary>Whether the hero has run far enough to cast it, also for those that it stops besides.</summary>
    public static bool HasArrived(Ability answer, Ability blow, CombatService combat) => ComesFromAfar(answer, blow)
        || (blow.AbilitySource.Stats is { } foe && IsNear(answer, foe) && (DistanceTo(foe, answer) < Beside
            || FindWoundUp(combat).All(other => !IsStoppedWith(blow, other, answer) || IsNear(answer, other.AbilitySource.Stats!))));

    /// <summary>
    /// Whether some hero's card has been cast since this blow began that stops it, and may still be in the air. Once it should have arrived it has
    /// struck somebody else.
    /// </summary>
    internal static bool IsAnswerFired(Ability blow, Character[] heroes) => Array.Exists(heroes, hero =>
        hero.AbilitySet.Has(card => card.Type.IsCard() && card.FiredAt > blow.BegunAt && Stops(card, blow)
            && GameTime.Seconds < card.FiredAt + SecondsToReach(card, blow.AbilitySource.Stats!) + Doubt));

    /// <summary>The one for which a press on this card goes, or else the soonest.</summary>
    private static Ability? FindNextFor(Ability answer, CombatService combat, Character[] heroes) =>
        FindWoundUp(combat).Where(blow => Stops(answer, blow) && !IsAnswered(blow, heroes))
            .MinBy(blow => blow == answer.AbilitySource.Character?.BlowToStop ? 0 : blow.RemainingCharge);

    /// <summary>Whether its hero answers the blow from wherever they stand.</summary>
    private static bool ComesFromAfar(Ability answer, Ability blow) => IsHealing(answer, blow) || Overwhelms(answer, blow);

    /// <summary>Whether its hero can cast it only in a moment. A plain blow that has just begun gives way.</summary>
    private static bool IsBusy(Ability answer) => answer.AbilitySource is AbilitySet set && set.CanCast(answer) != AbilityAvailabilityState.Ready
        && !(set.IsCastingAutoAttack() && answer.CanCast(target: null));

    private static bool RunsToStop(Character hero, Ability blow) => hero.RunsToStop is { } goal
        && (goal == blow || AreTwins(goal, blow) || (hero.AbilitySet.Card is { } card && IsStoppedWith(goal, blow, card)));

    /// <summary>Whether an ability that strikes everybody around its hero stops this other blow too, once they are where they run.</summary>
    private static bool IsStoppedWith(Ability blow, Ability other, Ability answer) =>
        other != blow && answer.TargetModule is AbilityTargetGlobalModule
        && Interrupts(answer, other)
        && Vector3.Distance(other.AbilitySource.Stats!.Transform.Position, blow.AbilitySource.Stats!.Transform.Position) < ReachOf(answer) - Beside;

    private static float SecondsToRun(Ability answer, Ability blow) =>
        (DistanceTo(blow.AbilitySource.Stats!, answer) - ReachOf(answer) + Closer) * Detour / answer.AbilitySource.Character!.Movement.RushSpeed;

    private static bool IsNear(Ability answer, BaseStats foe) => DistanceTo(foe, answer) <= ReachOf(answer) - Closer;
}
