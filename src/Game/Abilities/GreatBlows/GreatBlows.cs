using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>
/// The blows that foes announce by a sign over themselves. Whoever makes such a foe dizzy stops its blow. A card that does so stops every one for which
/// it is pressed before the clock has run out: it aims there, its hero runs if they have to, and the blow waits for them.
/// </summary>
public static partial class GreatBlows
{
    /// <summary>Seconds that a card may need longer to strike than it should.</summary>
    private const float Grace = 0.2f;

    /// <summary>Seconds from the call of a summon until its first deed has reached everybody.</summary>
    private const float SummonArrives = 1.1f;

    /// <summary>Those that are on their way.</summary>
    public static IEnumerable<Ability> FindWoundUp(CombatService combat) =>
        combat.ActiveEnemies.Where(WindsUp).SelectMany(Of).Where(static blow => blow.Phase == AbilityPhase.Casting);

    /// <summary>The one that comes next, if any does. For those who ask often: it uses no memory.</summary>
    public static Ability? FindNext(CombatService combat)
    {
        Ability? next = null;
        foreach (var foe in combat.ActiveEnemies)
            if (FindSoonest(foe) is { } blow && (next == null || blow.RemainingCharge < next.RemainingCharge)) next = blow;
        return next;
    }

    public static bool IsAnyWoundUp(CombatService combat) => FindNext(combat) != null;

    /// <summary>Each one that a living foe had to drop.</summary>
    public static Observable<Ability> ObserveStopped(CombatService combat) => ObserveEnds(combat, AbilityPhase.Cooldown)
        .Where(static blow => blow is { WasCalledOff: true, AbilitySource.Stats.IsDead: false });

    /// <summary>Each one that came down on the squad because nobody stopped it.</summary>
    public static Observable<Ability> ObserveLanded(CombatService combat) => ObserveEnds(combat, AbilityPhase.InProgress)
        .Where(static blow => AnswerTo(blow) != BlowAnswer.Wait
            && blow.OnCastModules.Concat(blow.OnHitModules).Any(static module => module is AbilityDamageModule or AbilityFixedDamageModule));

    /// <summary>Each that a foe was left alone for, and somebody was not patient enough.</summary>
    public static Observable<Ability> ObserveProvoked(CombatService combat) =>
        ObserveEnds(combat, AbilityPhase.InProgress).Where(static blow => AnswerTo(blow) == BlowAnswer.Wait);

    /// <summary>Speaks at once, and whenever one of these abilities of a foe has begun or ended.</summary>
    public static Observable<Unit> ObservePhases(CombatService combat, Func<BaseStats, IEnumerable<Ability>> abilitiesOf) => combat.ObserveActiveEnemies
        .Select(foes => foes.SelectMany(abilitiesOf).Select(static ability => ability.ObservePhase().AsUnitObservable()).Merge().Prepend(Unit.Default)).Switch();

    /// <summary>Whether this ability stops the blow if it is pressed now and is ready.</summary>
    /// <param name="later">Seconds by which the press may come later.</param>
    public static bool Stops(Ability answer, Ability blow, float later = 0) =>
        blow.RemainingCharge > later && (Interrupts(answer, blow) || (answer.Type.IsCard() && IsHealing(answer, blow)));

    /// <summary>Whether this ability, which stops the blow, does so from where its hero stands and beside whatever else it stops.</summary>
    private static bool Reaches(Ability answer, Ability blow) => blow.AbilitySource.Stats is { } foe
        && (Stuns(answer, foe) || IsHealing(answer, blow) || (IsStoppedByStrikes(blow) && Hits(answer, foe)));

    /// <summary>Has each blow wait that this ability answers, which was cast just now: it may need a moment to strike.</summary>
    public static void HoldBack(Ability answer, CombatService combat)
    {
        foreach (var blow in FindWoundUp(combat))
        {
            if (!IsOnItsWay(answer, blow)) continue;
            if (FindUse(answer, blow) == BlowAnswer.Stop) NoteLate(answer, blow);
            blow.HoldBack(SecondsToReach(answer, blow.AbilitySource.Stats!));
        }
    }

    /// <summary>Has each blow wait for an ally whom the player has just called: whoever presses before it falls is helped in time.</summary>
    public static void AwaitSummon(CombatService combat)
    {
        foreach (var blow in FindWoundUp(combat))
            if (AnswerTo(blow) != BlowAnswer.Wait) blow.HoldBack(SummonArrives);
    }

    /// <summary>Whether this ability could stop a blow of that foe.</summary>
    public static bool CanStop(Ability answer, BaseStats foe) => Stuns(answer) && !foe.IsDead && !IsWithstood(answer, foe);

    /// <summary>Whether this ability would make that foe dizzy if it were cast from where its hero stands.</summary>
    public static bool MakesDizzy(Ability answer, BaseStats foe) => CanStop(answer, foe) && Stuns(answer, foe);

    /// <summary>
    /// How much a card prefers this foe as its target, because it stops its great blow: the one that comes next, but rather one that waits for nobody else.
    /// It is asked in every frame and uses no memory.
    /// </summary>
    internal static float UrgencyOf(BaseStats foe, Ability answer) => answer.Type.IsCard() && FindSoonest(foe) is { } blow && Interrupts(answer, blow)
        ? (blow.IsHeldBack ? 1 : 2) + 1 / (1 + blow.RemainingCharge) : 0;

    public static Wariness? WarinessOf(BaseStats foe) => foe.ComponentCache.GetCachedComponent<Wariness>();

    /// <summary>Whether one of these heroes has already begun what will stop this blow.</summary>
    public static bool IsAnswered(Ability blow, IEnumerable<Character> heroes) =>
        heroes.Any(hero => RunsToStop(hero, blow) || hero.AbilitySet.Has(answer => IsOnItsWay(answer, blow)));

    /// <summary>
    /// What runs on a foe for as long as it stands open, because a great blow of it was stopped: the latest. It is asked in every frame and uses no memory.
    /// </summary>
    public static StatusEffectInstance? FindOpening(BaseStats foe)
    {
        if (foe.StatusEffects?.ActiveEffectInstancesValue is not { } effects) return null;
        for (int i = effects.Count - 1; i >= 0; i--)
            if (effects[i].Source is AbilityGreatBlowChargeModule) return effects[i];
        return null;
    }

    /// <summary>All that this foe has.</summary>
    public static IEnumerable<Ability> Of(BaseStats foe) => foe.ComponentCache.GetCachedComponent<AbilitySet>()?.Abilities.Where(IsAnnounced) ?? [];

    /// <summary>Whether it is a great blow: its maker wears a sign until it comes.</summary>
    internal static bool IsAnnounced(Ability ability) =>
        ability.OnChannelModules.Exists(static module => module is AbilityVisualEffectModule { Effect: AbilityCasterSign });

    /// <summary>The one that this fighter is winding up, and of several the next.</summary>
    internal static Ability? FindSoonest(BaseStats foe) => foe.ComponentCache.GetCachedComponent<AbilitySet>()?.FindCasting(IsAnnounced);

    internal static bool WindsUp(BaseStats foe) => FindSoonest(foe) != null;

    /// <param name="next">What follows the winding up.</param>
    internal static Observable<Ability> ObserveEnd(Ability blow, AbilityPhase next) =>
        blow.ObservePhase().Pairwise().Where(phases => phases == (AbilityPhase.Casting, next)).Select(_ => blow);

    /// <summary>Whether it goes on with a great blow, since it knows this trick. A shield would keep off any other as well.</summary>
    internal static bool SeesThrough(BaseStats foe, Ability trick) =>
        WindsUp(foe) && WarinessOf(foe) is { IsShielded: false } wary && wary.HasSeenThrough(trick);

    internal static bool IsWithstood(Ability answer, BaseStats foe) => WarinessOf(foe)?.Withstands(answer) == true || IsProvokable(foe);

    internal static bool Strikes(Ability ability, float atLeast = 0) => ability.TargetType.HasFlag(AbilityTargetType.Enemy)
        && ability.OnCastModules.Concat(ability.OnHitModules).Any(module => module is AbilityDamageModule hit && hit.DamageMultplier >= atLeast);

    /// <summary>Whether this card stops great blows.</summary>
    public static bool Stuns(Ability answer) =>
        answer.OnCastModules.Exists(static module => module.Stuns) || answer.OnHitModules.Exists(static module => module.Stuns);

    /// <summary>Whether it would reach this foe now. Of one that is under way it tells whether it will.</summary>
    private static bool Stuns(Ability answer, BaseStats foe) =>
        answer.OnCastModules.Exists(module => (module.IsActive || answer.State.Phase != AbilityPhase.InProgress) && module.WouldStun(foe))
        || answer.OnHitModules.Exists(module => module.WouldStun(foe));

    /// <summary>Whether it keeps the maker of the blow from going on, wherever they stand: it makes them dizzy, or strikes them if that is enough.</summary>
    public static bool Interrupts(Ability answer, Ability blow) => AnswerTo(blow) != BlowAnswer.Wait && blow.AbilitySource.Stats is { IsDead: false } foe
        && (IsStoppedByStrikes(blow) ? answer.Type.IsCard() && (Strikes(answer) || Stuns(answer)) : CanStop(answer, foe));

    /// <summary>Whether the ability is under way and will stop the blow.</summary>
    private static bool IsOnItsWay(Ability answer, Ability blow) =>
        answer.State.Phase is AbilityPhase.Casting or AbilityPhase.InProgress && Stops(answer, blow) && Reaches(answer, blow);

    private static Observable<Ability> ObserveEnds(CombatService combat, AbilityPhase next) => combat.ObserveActiveEnemies
        .Select(foes => foes.SelectMany(Of).Select(blow => ObserveEnd(blow, next)).Merge()).Switch();
}
