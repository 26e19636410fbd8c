using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

// Whose great blow was stopped stands open for some seconds. That is the best moment for an ability, but not for each.
public static partial class GreatBlows
{
    /// <summary>How much harder abilities strike a foe that stands wide open.</summary>
    private const float Wide = 2;

    /// <summary>The share of a great trick that must still find somebody to hit: it takes most of a fight to fill.</summary>
    private const float LeastOfTrick = 0.6f;

    /// <summary>
    /// What runs on a foe for as long as it stands open, because a great blow of it was stopped: the latest. It is asked in every frame and
    /// uses no memory.
    /// </summary>
    public static StatusEffectInstance? FindOpening(BaseStats foe)
    {
        if (foe.StatusEffects?.ActiveEffectInstancesValue is not { } effects) return null;
        for (int i = effects.Count - 1; i >= 0; i--)
            if (effects[i].Source is AbilityGreatBlowChargeModule) return effects[i];
        return null;
    }

    /// <summary>Has it no longer stand open.</summary>
    internal static void CloseUp(BaseStats foe)
    {
        if (FindOpening(foe) is { } opening) foe.StatusEffects!.RemoveStatusEffect(opening.StatusEffect);
    }

    /// <summary>Whether somebody stands open. It is asked in every frame and uses no memory.</summary>
    internal static bool IsAnyOpen(CombatService combat)
    {
        foreach (var foe in combat.ActiveEnemies)
            if (foe is { IsDead: false, IsHeld: false } && FindOpening(foe) != null) return true;
        return false;
    }

    /// <summary>
    /// Whether this foe stands open because it was stopped, and no card has struck it yet. Players have earned that hit: nothing new begins before
    /// they had it, or its clock has run out, not even a great boss's storm. It is asked in every frame and uses no memory.
    /// </summary>
    internal static bool IsHitOwed(BaseStats foe) => FindOpening(foe)?.Source is AbilityGreatBlowChargeModule { OwesHit: true };

    /// <summary>
    /// Whether players are told to strike such a foe, and have a card for it. Whatever another one asked for now would take the place of that sign.
    /// </summary>
    internal static bool IsHitAwaited(CombatService combat, Party? party)
    {
        foreach (var foe in combat.ActiveEnemies)
            if (IsHitAwaited(foe, combat, party)) return true;
        return false;
    }

    /// <summary>
    /// Whether some foe stands open for whom a card is ready, however often they were struck. It is asked in every frame and uses no memory.
    /// </summary>
    internal static bool IsAnyWorthStriking(CombatService combat, Party? party)
    {
        foreach (var foe in combat.ActiveEnemies)
            if (IsWorthStriking(foe, combat, party)) return true;
        return false;
    }

    internal static bool IsWorthStriking(BaseStats foe, CombatService combat, Party? party) =>
        InvitesCards(foe, combat) && IsAnyCardFor(foe, combat, party);

    internal static bool IsHitAwaited(BaseStats foe, CombatService combat, Party? party) =>
        !foe.IsDead && IsHitOwed(foe) && IsAnyCardFor(foe, combat, party);

    /// <summary>
    /// Whether it stands open and some card is ready for it. Nothing keeps its health from that, however often it was struck: players would lose
    /// their second great trick, and wonder.
    /// </summary>
    internal static bool IsOpenTo(BaseStats foe, CombatService combat, Party? party) =>
        !foe.IsDead && FindOpening(foe) != null && IsAnyCardFor(foe, combat, party);

    /// <summary>Whether somebody's card is ready that makes use of it. It is asked often and uses no memory.</summary>
    /// <param name="later">Seconds that must be left of it.</param>
    internal static bool IsAnyCardFor(BaseStats foe, CombatService combat, Party? party, float later = 0)
    {
        foreach (var hero in party?.Members ?? [])
            if (hero.ReadyCard is { } card && UsesOpening(card, foe, combat, later)) return true;
        return false;
    }

    /// <summary>
    /// Players have earned that hit with a card, and often with their last mana: as much comes back as the cheapest card needs that strikes this foe,
    /// of those that are ready, or else of those that will be in time. A great trick that waits for its moment costs nothing, and is no reason to
    /// have nothing else. Whoever has pressed a card since it stands open has had that.
    /// </summary>
    internal static void PayForHit(BaseStats foe, CombatService combat, Party party, double since)
    {
        if (!InvitesCards(foe, combat)
            || Array.Exists(party.Members, hero => hero.AbilitySet.Has(card => card.Type.IsCard() && card.BegunAt > since))) return;
        BringMana(party, (foe, combat), static (hero, hit) =>
            hero.Stats.IsDead || hero.AbilitySet.Card is not { } card || !card.Type.IsUsualCard()
                || !UsesOpening(card, hit.foe, hit.combat, later: card.RemainingCharge + BlowAnswerService.Press) ? Help.None
            : card.Phase == AbilityPhase.Idle ? Help.Ready : Help.InTime);
    }

    /// <summary>
    /// Whether cards are to look for this foe while it stands open. Once players had their hit they are not told to strike anew what is about to
    /// begin its second act. It is asked often and uses no memory.
    /// </summary>
    public static bool InvitesCards(BaseStats foe, CombatService combat) =>
        foe is { IsDead: false, IsHeld: false } && FindOpening(foe) != null && (!foe.OwesPart || IsHitOwed(foe)) && !IsHelper(foe, combat);

    /// <summary>
    /// Whether it fights beside a boss. Such a foe is not worth a card when it was stopped, so it only reels: whoever looks open is. It is asked
    /// often and uses no memory.
    /// </summary>
    internal static bool IsHelper(BaseStats foe, CombatService combat)
    {
        if (EnemyConfig.Of(foe) is { LeadsFight: true }) return false;
        foreach (var other in combat.ActiveEnemies)
            if (!other.IsDead && EnemyConfig.Of(other) is { LeadsFight: true }) return true;
        return false;
    }

    /// <summary>By how much abilities strike this foe harder than usual.</summary>
    public static float WeaknessOf(BaseStats foe) =>
        FindOpening(foe)?.Source is AbilityGreatBlowChargeModule { LeavesWideOpen: true } ? Wide : 1;

    /// <summary>
    /// By how much this ability strikes that foe harder because it stands open, or did so when the card was pressed: whoever has kept to the clock is
    /// not to lose it on the way. None if it does not.
    /// </summary>
    internal static float? WeaknessTo(Ability ability, BaseStats foe) => FindOpening(foe) == null && !HeldOpenFor(ability, foe, isWide: false) ? null
        : HeldOpenFor(ability, foe, isWide: true) ? Wide : WeaknessOf(foe);

    private static bool HeldOpenFor(Ability ability, BaseStats foe, bool isWide) => ability.Type.IsCard()
        && TurnsOf(foe).Any(blow => blow.HadLeftOpen(ability.BegunAt) && (blow.LeavesWideOpen || !isWide));

    /// <summary>
    /// Whether this ability would strike a foe while it stands open, harder than a plain blow does, and is not wasted on it. One that only
    /// waits for a card falls to any, also to those that strike nobody.
    /// </summary>
    /// <param name="later">Seconds by which the press may come later.</param>
    public static bool UsesOpening(Ability ability, BaseStats foe, CombatService combat, float later = 0) => foe.AwaitsCard
        ? ability.FindTargets().Length > 0
        : Strikes(ability, atLeast: 1) && FindOpening(foe) is { } opening && later < opening.DurationLeft
        && IsWorthwhile(ability, foe, combat) && Array.Exists(ability.FindTargets(), target => Covers(ability, target, foe));

    /// <summary>Whether a card that is aimed at the one strikes the other as it stands open. Only great tricks need not be aimed at that.</summary>
    private static bool Covers(Ability ability, BaseStats target, BaseStats foe) =>
        target == foe || (IsAimedAtCrowd(ability) && IsBeside(target, foe, ability));

    /// <summary>
    /// Whether a card that is aimed at this foe strikes any that stands open, or will because a great trick ends what it winds up. It is asked often
    /// and uses no memory.
    /// </summary>
    internal static bool StrikesOpen(Ability ability, BaseStats target, CombatService combat)
    {
        foreach (var foe in combat.ActiveEnemies)
            if (Covers(ability, target, foe) && (InvitesCards(foe, combat) || WouldOpen(ability, foe, combat))) return true;
        return false;
    }

    private static bool WouldOpen(Ability ability, BaseStats foe, CombatService combat) =>
        FindSoonest(foe) is { } blow && Overwhelms(ability, blow) && !IsHelper(foe, combat);

    /// <summary>Has a foe stand open that nobody has stopped, if it has any great blow to be too tired for.</summary>
    /// <param name="isWornOut">It is as good as beaten.</param>
    internal static void Tire(BaseStats foe, bool isWornOut) =>
        (Of(foe).FirstOrDefault()?.ChargeModule as AbilityGreatBlowChargeModule)?.Tire(isWornOut);

    /// <summary>Whether it stands open only because it is as good as beaten. Fists on cards say enough then.</summary>
    public static bool IsWornOut(BaseStats foe) => FindOpening(foe)?.Source is AbilityGreatBlowChargeModule { IsWornOut: true };

    /// <summary>
    /// Not for a foe that falls to the next plain blows, nor a supercharge for a fight that is as good as won. Great bosses fall to cards, and for a
    /// while the last of any foes does.
    /// </summary>
    private static bool IsWorthwhile(Ability ability, BaseStats foe, CombatService combat)
    {
        if (foe.LeftToCards > 0) return true;
        float strike = StrengthOf(ability);
        return ability.Type == AbilityType.SuperchargeAbility
            ? combat.ActiveEnemies.Sum(static other => other.Health + other.Shield) >= LeastOfTrick * strike
            : foe.KeptForCard > 0 || foe.Health + foe.Shield >= strike / 2;
    }
}
