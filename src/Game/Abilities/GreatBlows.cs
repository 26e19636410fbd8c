using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>The blows that foes announce by a sign over themselves. Whoever makes such a foe dizzy stops its blow.</summary>
public static partial class GreatBlows
{
    /// <summary>Seconds by which an answer has to come before the blow, so that it still works when the player has just read that it does.</summary>
    private const float Grace = 0.2f;

    /// <summary>
    /// Seconds for which a blow that is due waits for a card that was pressed before. While its clock runs the player is in time.
    /// </summary>
    private const float Mercy = 0.8f;

    /// <summary>Seconds from the call of a summon until its first deed has reached everybody.</summary>
    private const float SummonArrives = 1.1f;

    /// <summary>The share from which on a supercharge may be full before a blow comes.</summary>
    private const float AlmostCharged = 0.7f;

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

    /// <summary>Whether this ability would stop the blow if it were pressed now and were ready. Its hero may have to run there first.</summary>
    /// <param name="later">Seconds by which the press may come later.</param>
    public static bool Stops(Ability answer, Ability blow, float later = 0) => Suits(answer, blow, later)
        || (WouldStop(answer, blow, blow.RemainingCharge - later) && !IsWithstood(answer, blow.AbilitySource.Stats!));

    /// <summary>Has each blow wait that this ability answers, which was cast just now: it may need a moment to strike.</summary>
    public static void HoldBack(Ability answer, CombatService combat)
    {
        foreach (var blow in FindWoundUp(combat))
        {
            if (!Stops(answer, blow) || blow.AbilitySource.Stats is not { } foe) continue;
            if (FindUse(answer, blow) == BlowAnswer.Stop) NoteLate(blow);
            blow.HoldBack(IsMeant(answer, blow) ? SecondsToReach(answer, foe) : answer.CastTime + SecondsToStun(answer, foe, isNear: true));
        }
    }

    /// <summary>Has each blow wait for an ally whom the player has just called: whoever presses before it falls is helped in time.</summary>
    public static void AwaitSummon(CombatService combat)
    {
        foreach (var blow in FindWoundUp(combat))
            if (AnswerTo(blow) != BlowAnswer.Wait) blow.HoldBack(SummonArrives);
    }

    /// <summary>Whether it would if the blow's maker were not wary.</summary>
    public static bool WouldStop(Ability answer, Ability blow) => WouldStop(answer, blow, blow.RemainingCharge);

    /// <summary>Whether this ability could stop a blow of that foe.</summary>
    public static bool CanStop(Ability answer, BaseStats foe) => Stuns(answer, foe) && !IsWithstood(answer, foe);

    public static Wariness? WarinessOf(BaseStats foe) => foe.ComponentCache.GetCachedComponent<Wariness>();

    /// <summary>Whether one of these heroes has already begun what will stop this blow.</summary>
    public static bool IsAnswered(Ability blow, IEnumerable<Character> heroes) => blow.AbilitySource.Stats is { } foe
        && heroes.Any(hero => RunsToStop(hero, blow) || hero.AbilitySet.Has(answer => answer.State.Phase switch
        {
            AbilityPhase.Casting => IsMeant(answer, blow)
                || (CanStop(answer, foe) && answer.RemainingCharge + SecondsToStun(answer, foe, isNear: true) < blow.RemainingCharge),
            AbilityPhase.InProgress => IsMeant(answer, blow) || (IsOnItsWay(answer, foe) && !IsWithstood(answer, foe)),
            _ => false,
        }));

    /// <summary>
    /// Whether it will hit, since nothing that these heroes have can stop it any more: none of their cards will be ready in time, and none was pressed
    /// just now. What foes do for each other hits nobody.
    /// </summary>
    public static bool IsHopeless(Ability blow, IEnumerable<Character> heroes) =>
        AnswerTo(blow) == BlowAnswer.Stop && blow.TargetType.HasFlag(AbilityTargetType.Enemy)
        && blow.AbilitySource.Stats is { } foe && WarinessOf(foe) is not { IsShielded: true } && !IsAnswered(blow, heroes)
        && heroes.All(hero => hero.Stats.IsDead || !hero.AbilitySet.Abilities.Exists(card => Stuns(card) && MayCome(card, blow)));

    /// <summary>
    /// Whether any card that stops this blow can be pressed now, or was pressed since then. If nobody has such a card there is nothing to wait for.
    /// It is asked in every frame and uses no memory.
    /// </summary>
    internal static bool CouldBeStopped(Ability blow, Character[] heroes, double since)
    {
        if (AnswerTo(blow) != BlowAnswer.Stop || !IsAnnounced(blow)) return true;
        bool anybodyStops = false;
        foreach (var hero in heroes)
        {
            var cards = hero.AbilitySet.ActionList;
            for (int i = 0; i < cards.Count && !hero.Stats.IsDead; i++)
            {
                if (!cards[i].Type.IsCard() || !Stuns(cards[i])) continue;
                if (cards[i].BegunAt > since || cards[i].CanCast(target: null)) return true;
                anybodyStops |= cards[i].Type != AbilityType.SuperchargeAbility;
            }
        }
        return !anybodyStops;
    }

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

    internal static bool IsWithstood(Ability answer, BaseStats foe) => WarinessOf(foe)?.Withstands(answer) == true || IsProvokable(foe);

    /// <summary>Wherever its hero stands, and however much mana there is: both can change before the blow.</summary>
    private static bool MayCome(Ability card, Ability blow) => card.Type switch
    {
        AbilityType.BasicAttack or AbilityType.PassiveAbility => false,
        _ when card.BegunAt > blow.BegunAt || card.State.Phase is AbilityPhase.Casting or AbilityPhase.InProgress => true,
        AbilityType.SuperchargeAbility => card.ChargeModule.Progress > AlmostCharged,
        _ => card.ChargeModule.RemainingCharge < blow.RemainingCharge,
    };

    internal static bool Strikes(Ability ability, float atLeast = 0) => ability.TargetType.HasFlag(AbilityTargetType.Enemy)
        && ability.OnCastModules.Concat(ability.OnHitModules).Any(module => module is AbilityDamageModule hit && hit.DamageMultplier >= atLeast);

    internal static bool Stuns(Ability answer) =>
        answer.OnCastModules.Exists(static module => module.Stuns) || answer.OnHitModules.Exists(static module => module.Stuns);

    private static bool Stuns(Ability answer, BaseStats foe) => !foe.IsDead
        && (answer.OnCastModules.Exists(module => module.WouldStun(foe)) || answer.OnHitModules.Exists(module => module.WouldStun(foe)));

    /// <param name="within">Seconds that are left for it.</param>
    private static bool WouldStop(Ability answer, Ability blow, float within)
    {
        if (!Stuns(answer) || blow.AbilitySource.Stats is not { } foe) return false;
        bool isNear = Stuns(answer, foe);
        float running = isNear ? 0 : SecondsToRun(answer, foe);
        return running < within && running + answer.CastTime + SecondsToStun(answer, foe, isNear) < within + Mercy;
    }

    /// <summary>From the end of its cast, and a little more.</summary>
    /// <param name="isNear">It would stun the foe from where its hero stands.</param>
    private static float SecondsToStun(Ability answer, BaseStats foe, bool isNear)
    {
        return MathF.Min(SecondsOf(answer.OnCastModules), SecondsToHit(answer, foe) + SecondsOf(answer.OnHitModules)) + Grace;

        float SecondsOf(List<AbilityModule> modules) => modules.Where(module => isNear ? module.WouldStun(foe) : module.Stuns)
            .Select(module => module.SecondsTo(foe)).DefaultIfEmpty(float.PositiveInfinity).Min();
    }

    /// <summary>An ability can go on long after it has made anybody dizzy: one that blocks hits, until the last of them.</summary>
    private static bool IsOnItsWay(Ability answer, BaseStats foe) =>
        answer.OnCastModules.Exists(module => module.IsActive && module.WouldStun(foe)) || answer.OnHitModules.Exists(module => module.WouldStun(foe));

    private static Observable<Ability> ObserveEnds(CombatService combat, AbilityPhase next) => combat.ObserveActiveEnemies
        .Select(foes => foes.SelectMany(Of).Select(blow => ObserveEnd(blow, next)).Merge()).Switch();
}
