using R3;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// The blows that foes announce by a sign over themselves. This folder tells the life of such a blow, best read in this order. Names like
/// `Begin` are parts of this class, in files of their own.
/// <list type="number">
/// <item>Its turn comes. <see cref="AbilityGreatBlowChargeModule"/> has it wait for others, for its occasion, and for somebody who could stop it
/// (`Begin`). Then its maker announces it, and waits only for whoever has done what their card said (`Fairness`,
/// `AbilityGreatBlowChargeModule.Foresight`). Sometimes another one is announced
/// with it, which asks for something else (`AbilityGreatBlowChargeModule.Pairs`).</item>
/// <item>It is wound up, and asks one role for something: a <see cref="BlowAnswer"/> (`Asks`). On the floor lies a <see cref="BlowRing"/>, which
/// knows whom it will hit.</item>
/// <item>Somebody presses a card that answers it (`Stopping`, and what is different about `Healing`, `Shields` and `Traps`). The blow waits for them
/// (`Waiting`), and is dropped when its maker gets dizzy or is struck, whichever it asks for, or when <see cref="AbilityBlowAnswerModule"/> sees that
/// players heal or wait.</item>
/// <item>It is over. If it was stopped, so are those of the same kind of foe that asked for the same. Its maker staggers and stands open
/// (`AbilityGreatBlowChargeModule.End`, `Opening`), wide if that was done late (`LastPart`) or both of a pair were answered. A great boss loses a
/// piece of its health by that (`Bites`). Else all are hit whom its ring marks.</item>
/// <item>Its maker learns from that, if it is one of <see cref="Wariness"/>.</item>
/// </list>
/// Great bosses end with a <see cref="Storm"/> of them and a <see cref="LastStand"/>, mini-bosses out of breath (<see cref="Tiredness"/>). Which
/// hero's card players are told to press is decided elsewhere, by <see cref="BlowAnswerService"/>.
/// </summary>
public static partial class GreatBlows
{
    /// <summary>All that this foe has.</summary>
    public static IEnumerable<Ability> Of(BaseStats foe) => foe.ComponentCache.GetCachedComponent<AbilitySet>()?.Abilities.Where(IsAnnounced) ?? [];

    /// <summary>All that this foe takes turns with, also what has no sign: a new part of its fight may begin with that.</summary>
    internal static AbilityGreatBlowChargeModule[] TurnsOf(BaseStats foe) =>
        [.. (foe.ComponentCache.GetCachedComponent<AbilitySet>()?.Abilities ?? []).Select(static ability => ability.ChargeModule)
            .OfType<AbilityGreatBlowChargeModule>()];

    /// <summary>Whether it is a great blow: its maker wears a sign until it comes.</summary>
    internal static bool IsAnnounced(Ability ability) =>
        ability.OnChannelModules.Exists(static module => module is AbilityVisualEffectModule { Effect: AbilityCasterSign });

    /// <summary>Whether anything tells players of it before it lands: a sign, a ring or a call by name.</summary>
    public static bool IsSeenComing(Ability ability) => IsAnnounced(ability) || BlowRing.IsDrawnFor(ability) || CallsByName(ability);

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

    /// <summary>What this foe winds up, or else has ready first.</summary>
    internal static Ability FindNext(BaseStats foe) => FindSoonest(foe) ?? Of(foe).MinBy(static blow => blow.RemainingChargeValue)!;

    /// <summary>The one that this fighter is winding up, and of several the next.</summary>
    internal static Ability? FindSoonest(BaseStats foe) => foe.ComponentCache.GetCachedComponent<AbilitySet>()?.FindCasting(IsAnnounced);

    internal static bool WindsUp(BaseStats foe) => FindSoonest(foe) != null;

    /// <summary>None for a foe that remembers nothing.</summary>
    public static Wariness? WarinessOf(BaseStats foe) => foe.ComponentCache.GetCachedComponent<Wariness>();

    /// <summary>Each one that a living foe had to drop.</summary>
    public static Observable<Ability> ObserveStopped(CombatService combat) => ObserveEnds(combat, AbilityPhase.Cooldown)
        .Where(static blow => blow is { WasCalledOff: true, AbilitySource.Stats.IsDead: false });

    /// <summary>Speaks when this foe had to drop one of those that are meant, and is no longer dizzy.</summary>
    internal static Observable<Unit> ObserveOvercome(BaseStats foe, CombatService combat, Func<Ability, bool>? isMeant = null) =>
        ObserveStopped(combat).Where(blow => blow.AbilitySource.Stats == foe && isMeant?.Invoke(blow) != false)
            .SelectMany(_ => foe.ObservableStatValue(Stat.Stun).Where(static stun => stun <= 0).Take(1)).AsUnitObservable();

    /// <summary>Each one whose maker fell before it came.</summary>
    public static Observable<Ability> ObserveCutShort(CombatService combat) => ObserveEnds(combat, AbilityPhase.Cooldown)
        .Where(static blow => blow is { WasCalledOff: true, AbilitySource.Stats.IsDead: true });

    /// <summary>Each one that came down on the squad because nobody stopped it.</summary>
    public static Observable<Ability> ObserveLanded(CombatService combat) => ObserveEnds(combat, AbilityPhase.InProgress)
        .Where(static blow => AnswerTo(blow) != BlowAnswer.Wait
            && blow.OnCastModules.Concat(blow.OnHitModules).Any(static module => module is AbilityDamageModule or AbilityFixedDamageModule));

    /// <summary>Each that asked players to wait, and somebody was not patient enough.</summary>
    public static Observable<Ability> ObserveProvoked(CombatService combat) =>
        ObserveEnds(combat, AbilityPhase.InProgress).Where(static blow => AnswerTo(blow) == BlowAnswer.Wait);

    /// <summary>Speaks at once, and whenever one of these abilities of a foe has begun or ended.</summary>
    public static Observable<Unit> ObservePhases(CombatService combat, Func<BaseStats, IEnumerable<Ability>> abilitiesOf) =>
        combat.ObserveActiveEnemies.Select(foes => foes.SelectMany(abilitiesOf)
            .Select(static ability => ability.ObservePhase().AsUnitObservable()).Merge().Prepend(Unit.Default)).Switch();

    /// <param name="next">What follows the winding up.</param>
    internal static Observable<Ability> ObserveEnd(Ability blow, AbilityPhase next) =>
        blow.ObservePhase().Pairwise().Where(phases => phases == (AbilityPhase.Casting, next)).Select(_ => blow);

    internal static Observable<Ability> ObserveEnds(CombatService combat, AbilityPhase next) => combat.ObserveActiveEnemies
        .Select(foes => foes.SelectMany(Of).Select(blow => ObserveEnd(blow, next)).Merge()).Switch();
}
