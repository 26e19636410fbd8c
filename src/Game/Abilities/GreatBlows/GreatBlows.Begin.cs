using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

// Before it begins. No foe is to leave the player without anything to do about its great blow: who could still stop it is found out here alone.
public static partial class GreatBlows
{
    /// <summary>What these foes could ask for first of all, the quickest before the others.</summary>
    public static IEnumerable<FirstWord> FirstWordsOf(IEnumerable<EnemyConfig> foes) =>
        from foe in foes
        from attack in foe.Attacks
        let blow = attack.ChargeModule as AbilityGreatBlowChargeModule
        where blow?.BeginsAfter != null
        orderby blow.BeginsAfter
        select new FirstWord(foe, KindOf(attack));

    /// <summary>What these foes ask players to do. To wait needs no card.</summary>
    public static HashSet<BlowAnswer> WordsOf(IEnumerable<EnemyConfig> foes) =>
        [.. foes.SelectMany(static foe => foe.Attacks).Where(IsAnnounced).Select(KindOf).Where(static word => word != BlowAnswer.Wait)];

    /// <summary>Seconds before a great blow in which its maker can begin to say what it is up to, if it was not announced before.</summary>
    private const float SpeaksAhead = 1.2f;

    /// <summary>Each time that this blow is about to begin, as it looks. Then it is the next one.</summary>
    public static Observable<Unit> ObserveComing(Ability blow, CombatService combat) => Observable.EveryUpdate()
        .TakeWhile(_ => blow.AbilitySource.Stats is { IsDestroyed: false }).Select(_ => IsComing(blow, combat)).DistinctUntilChanged()
        .Where(static isComing => isComing).Do(_ => (blow.ChargeModule as AbilityGreatBlowChargeModule)?.KeepTurn()).AsUnitObservable();

    /// <summary>The share of health below which foes who lead no fight fall to the next plain blows.</summary>
    private const float NextToNothing = 0.25f;

    /// <summary>Whether this foe asks for nothing more, because it would not live to see the answer.</summary>
    internal static bool IsAboutToFall(BaseStats foe) =>
        foe is { IsThing: false, LeftToCards: 0 } && foe.HealthShare < NextToNothing && EnemyConfig.Of(foe) is not { LeadsFight: true };

    /// <summary>Those that a storm calls come too fast for words.</summary>
    private static bool IsComing(Ability blow, CombatService combat) => (blow.RemainingChargeValue <= SpeaksAhead || IsForetold(blow))
        && blow.State.Phase is not (AbilityPhase.Casting or AbilityPhase.InProgress) && !Storm.Has(blow) && !IsAnyWoundUp(combat)
        && combat.ActiveEnemies.Where(static foe => !foe.IsDead).SelectMany(Of).MinBy(TurnOf) == blow;

    /// <summary>First what waits for nobody and is ready, then what players know to come next, and then whatever is ready soonest.</summary>
    private static (int Rank, float Seconds) TurnOf(Ability blow) => (blow.ChargeModule switch
    {
        AbilityGreatBlowChargeModule { WaitsForNobody: true, IsAfterPromise: false, RemainingCharge: <= SpeaksAhead } => 0,
        AbilityGreatBlowChargeModule { IsForetold: true } => 1,
        _ => 2,
    }, blow.RemainingChargeValue);

    /// <summary>What players know to come next, or one of the two. It is asked in every frame and uses no memory.</summary>
    public static Ability? FindForetold(CombatService combat)
    {
        foreach (var foe in combat.ActiveEnemies)
            if (FindForetold(foe) is { } blow) return blow;
        return null;
    }

    /// <summary>The same of this foe.</summary>
    public static Ability? FindForetold(BaseStats foe) =>
        foe.IsDead ? null : foe.ComponentCache.GetCachedComponent<AbilitySet>()?.Find(static ability => IsForetold(ability));

    private static bool IsForetold(Ability ability) =>
        ability is { Phase: not AbilityPhase.Casting, ChargeModule: AbilityGreatBlowChargeModule { IsForetold: true } };

    /// <summary>
    /// Whether nothing is ready against this blow, if it began now. Of several heroes who stop blows one could have been kept for it, unless that was
    /// in another fight, and so could mana. Where nobody ever does, whatever saves somebody is an answer. It is asked in every frame and uses no
    /// memory.
    /// </summary>
    /// <param name="isFirst">Of the fight.</param>
    internal static bool IsBeyondHelp(Ability blow, Party party, bool isFirst)
    {
        if (AnswerTo(blow) == BlowAnswer.Wait || !IsAnnounced(blow) || FindHelp(blow, party.Members) == Help.Ready) return false;
        int able = 0;
        foreach (var hero in party.Members)
            if (HelpOf(hero, blow) != Help.None) able++;
        if (able > 0) return able == 1 || isFirst;
        foreach (var hero in party.Members)
            if (!hero.Stats.IsDead && hero.AbilitySet.Card is { State.Phase: AbilityPhase.Idle } card && Rescue.Saves(card)) return false;
        foreach (var potion in party.PartyAbilitySet.PotionAbilities)
            if (potion.CanCast(target: null) && Rescue.Saves(potion)) return false;
        return party.PartySummonAbility?.CanCast(target: null) != true;
    }

    /// <summary>
    /// Whether the moment of a thing may come. Nobody announces it, so it comes when nothing else is asked or announced, nobody stands open, and
    /// somebody has a card for it. As soon as they have, foes announce nothing more before it. It is asked in every frame and uses no memory.
    /// </summary>
    /// <param name="opensFight">Whoever has a card for it will have that back.</param>
    internal static bool HasItsTurn(BaseStats thing, CombatService combat, Party party, bool opensFight)
    {
        if (!Array.Exists(combat.ActiveEnemies, static foe => foe is { IsDead: false, IsThing: false })) return true;
        bool isHelpReady = MomentOf(thing) is not { } moment || AnswerTo(moment) == BlowAnswer.Wait
            || (IsOfUse(thing, party) && FindHelp(moment, party.Members) is var help
                && (help == Help.Ready || (opensFight && help != Help.None)));
        combat.ThingInTurn = isHelpReady ? thing : null;
        return isHelpReady && !IsAnyOpen(combat) && !IsAnyWoundUp(combat) && FindForetold(combat) == null;
    }

    /// <summary>
    /// Whether this party lacks all the mana that the thing brings, or waits for cards that it readies: with a full bar nobody would want it.
    /// </summary>
    private static bool IsOfUse(BaseStats thing, Party party)
    {
        foreach (var ability in thing.ComponentCache.GetCachedComponent<AbilitySet>()?.Abilities ?? [])
            foreach (var module in ability.OnCastModules)
                if ((module is AbilityRestoreManaModule mana && party.Mana + mana.FindGain(party) > party.MaxManaValue)
                    || (module is AbilityRechargeModule && !AreCardsMissed(party))) return false;
        return true;
    }

    /// <summary>Whether about half of the heroes beside whoever smashes it wait for their cards, and still will when that is done.</summary>
    private static bool AreCardsMissed(Party party)
    {
        int missed = 0, others = -1;
        foreach (var hero in party.Members)
        {
            if (hero.Stats.IsDead) continue;
            others++;
            if (hero.AbilitySet.Card is { Phase: AbilityPhase.Cooldown } card && card.RemainingCharge > BlowAnswerService.TimeToTake) missed++;
        }
        return missed > 0 && 2 * missed >= others;
    }

    /// <summary>
    /// Nobody has announced the moment of this thing, so players could keep no mana for it: as much comes back as the cheapest card needs that is
    /// ready for it. Else nothing would be asked for as long as it lasts.
    /// </summary>
    internal static void PayForMoment(BaseStats thing, Party party)
    {
        if (MomentOf(thing) is { } moment) BringMana(moment, party);
    }

    /// <summary>What a thing has in place of great blows, once in a fight.</summary>
    internal static Ability? MomentOf(BaseStats thing) => thing.ComponentCache.GetCachedComponent<AbilitySet>()?.Find(IsAnnounced);

    /// <summary>Has whoever it asks for ready: nobody is to lose a fight because their only healer has just healed.</summary>
    internal static void ReadyHelp(Ability blow, Party? party, bool isPaidFor = true)
    {
        foreach (var hero in party?.Members ?? [])
        {
            if (!IsMeantFor(hero, blow) || hero.AbilitySet.UsualCard is not { } card) continue;
            hero.Stats.ShakeOffDizziness();
            card.Recharge();
        }
        if (isPaidFor) BringMana(blow, party);
    }

    /// <summary>
    /// Whether there is mana for its answer, whatever else is pressed. So it is in a great boss's last stand: whoever heals somebody meanwhile does
    /// no harm by it. In its storm each right answer pays for the next, and players have to keep that.
    /// </summary>
    internal static bool IsPaidFor(Ability blow) => blow.ChargeModule is AbilityGreatBlowChargeModule { IsLast: true };

    /// <summary>
    /// Has there be enough for the cheapest card that answers it, of those that are ready soonest. Nobody is to lose a fight because there is no mana
    /// for something that they could not foresee. Where it leaves the choice, there is enough for either answer. It uses no memory.
    /// </summary>
    internal static void BringMana(Ability blow, Party? party)
    {
        if (CallOf(blow) == BlowAnswer.Either) BringMana(blow, party, BlowAnswer.Heal);
        BringMana(blow, party, CallOf(blow) == BlowAnswer.Either ? BlowAnswer.Stop : CallOf(blow));
    }

    private static void BringMana(Ability blow, Party? party, BlowAnswer answer) => BringMana(party, (blow, answer),
        static (hero, asked) => CallTo(hero, asked.blow) == asked.answer ? HelpOf(hero, asked.blow) : Help.None);

    /// <param name="helpOf">How soon this hero can do what it is for.</param>
    private static void BringMana<T>(Party? party, T need, Func<Character, T, Help> helpOf)
    {
        var (soonest, cheapest) = (Help.None, (Ability?)null);
        foreach (var hero in party?.Members ?? [])
        {
            var help = helpOf(hero, need);
            if (help == Help.None || help < soonest || hero.AbilitySet.UsualCard is not { } card) continue;
            if (help > soonest || card.ManaCost < cheapest!.ManaCost) (soonest, cheapest) = (help, card);
        }
        if (cheapest != null) party!.BringMana(cheapest);
    }

    /// <summary>
    /// Whether one of those whom it asks for can answer a blow that begins after so many seconds. Where it leaves the choice, that is none without
    /// somebody for each answer.
    /// </summary>
    internal static bool IsAnyReady(Ability blow, Character[] heroes, float within)
    {
        BlowAnswer? first = null;
        foreach (var hero in heroes)
        {
            if (hero.Stats.IsIncapacitated || hero.AbilitySet.Card is not { } card || CallTo(hero, blow) is not { } call || IsUsedUp(card, blow)
                || (card.Phase != AbilityPhase.Idle && !IsBackWithin(card, within + blow.CastTime))) continue;
            if (CallOf(blow) != BlowAnswer.Either || (first != null && first != call)) return true;
            first = call;
        }
        return false;
    }

    /// <summary>
    /// Whether somebody could stop this blow at once, if there were any mana for it. It is asked in every frame and uses no memory.
    /// </summary>
    internal static bool IsTooDear(Ability blow, Character[] heroes)
    {
        if (AnswerTo(blow) == BlowAnswer.Wait) return false;
        bool isAnyReady = false;
        foreach (var hero in heroes)
        {
            if (HelpOf(hero, blow) != Help.Ready) continue;
            if (hero.AbilitySet.Card!.IsAffordable) return false;
            isAnyReady = true;
        }
        return isAnyReady;
    }

    /// <summary>
    /// The soonest help that these heroes have against a blow, which may have yet to begin. It is asked in every frame and uses no memory.
    /// </summary>
    /// <param name="besides">A card that does not count.</param>
    internal static Help FindHelp(Ability blow, Character[] heroes, Ability? besides = null)
    {
        var soonest = Help.None;
        foreach (var hero in heroes)
            if (hero.AbilitySet.Card is not { } card || !Wariness.IsSameTrick(besides, card))
                soonest = (Help)Math.Max((int)soonest, (int)HelpOf(hero, blow));
        return soonest;
    }

    /// <summary>How many heroes could answer this blow, or others of its kind that come with it.</summary>
    internal static int CountHelp(Ability blow, Party party)
    {
        int inTime = 0;
        foreach (var hero in party.Members)
            if (HelpOf(hero, blow) >= Help.InTime) inTime++;
        return inTime;
    }

    /// <summary>However much mana there is, for it comes back.</summary>
    private static Help HelpOf(Character hero, Ability blow) =>
        hero.Stats.IsDead || hero.AbilitySet.Card is not { } card || !IsMeantFor(hero, blow) || IsUsedUp(card, blow) ? Help.None
        : card.State.Phase == AbilityPhase.Idle ? Help.Ready : IsInTime(card, blow) ? Help.InTime : Help.TooLate;

    /// <summary>Whether a card is ready, or will be so early before the blow that its player can press it.</summary>
    internal static bool IsInTime(Ability card, Ability blow) => card.State.Phase != AbilityPhase.Cooldown
        || IsBackWithin(card, blow.State.Phase == AbilityPhase.Casting ? blow.RemainingCharge : blow.RemainingChargeValue + blow.CastTime);

    private static bool IsBackWithin(Ability card, float seconds) => card.ChargeModule.RemainingCharge + BlowAnswerService.Readable < seconds;

    /// <summary>
    /// Whether it will hit, since nothing that these heroes have can stop it any more: none of their cards will be ready in time, and none was
    /// pressed just now. What foes do for each other hits nobody.
    /// </summary>
    public static bool IsHopeless(Ability blow, Character[] heroes) =>
        AnswerTo(blow) != BlowAnswer.Wait && blow.TargetType.HasFlag(AbilityTargetType.Enemy)
        && FindHelp(blow, heroes) < Help.InTime && !IsAnswered(blow, heroes);
}
