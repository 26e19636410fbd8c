using Talvik.Entities;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

// What stops it: a card of the role that it asks for, and for "Stop!" one that makes its maker dizzy.
public static partial class GreatBlows
{
    /// <summary>What this ability would do about the blow if it were pressed now and were ready. Cards and signs say it.</summary>
    /// <param name="later">Seconds by which the press may come later.</param>
    public static BlowAnswer? FindUse(Ability answer, Ability blow, float later = 0)
    {
        if (AnswerTo(blow) == BlowAnswer.Wait) return IsAttack(answer) ? BlowAnswer.Wait : null;
        return !Stops(answer, blow, later) ? null : CallOf(blow) is var call and not BlowAnswer.Either ? call
            : IsHealing(answer, blow) ? BlowAnswer.Heal : BlowAnswer.Stop;
    }

    /// <summary>Whether this ability stops the blow if it is pressed now and is ready.</summary>
    /// <param name="later">Seconds by which the press may come later.</param>
    public static bool Stops(Ability answer, Ability blow, float later = 0) =>
        blow.RemainingCharge > later && (Interrupts(answer, blow) || (answer.Type.IsCard() && IsHealing(answer, blow)));

    /// <summary>
    /// Whether it keeps the maker of the blow from going on, wherever they stand: it makes them dizzy, or strikes them if that is enough.
    /// </summary>
    public static bool Interrupts(Ability answer, Ability blow) => Overwhelms(answer, blow)
        || (blow.AbilitySource.Stats is { IsDead: false } foe && IsMeantFor(answer, blow)
        && (EndsByStrikes(blow) ? answer.Type.IsCard() && (Strikes(answer) || Stuns(answer)) : CanStop(answer, foe)));

    /// <summary>Whether this ability could stop a blow of that foe.</summary>
    public static bool CanStop(Ability answer, BaseStats foe) => Stuns(answer) && !foe.IsDead && !IsWithstood(answer, foe);

    /// <summary>Whether this ability would make that foe dizzy if it were cast from where its hero stands.</summary>
    public static bool MakesDizzy(Ability answer, BaseStats foe) => CanStop(answer, foe) && Stuns(answer, foe);

    /// <summary>Whether one of these heroes has already begun what will stop this blow.</summary>
    public static bool IsAnswered(Ability blow, IEnumerable<Character> heroes) =>
        heroes.Any(hero => RunsToStop(hero, blow) || hero.AbilitySet.Has(answer =>
            IsOnItsWay(answer, blow) || FindTwins(blow).Any(twin => IsOnItsWay(answer, twin))));

    /// <summary>
    /// Whether the player has pressed anything since it began that could have ended it: shields also break under plain blows, and heroes heal by
    /// themselves.
    /// </summary>
    public static bool IsPlayersMerit(Ability blow, Party? party)
    {
        return party != null
            && ((AnswerTo(blow) == BlowAnswer.Wait && IsAnyHeldBack(party)) || party.PartyAbilitySet.Has(WasPressedSince) || party.Members.Any(hero => hero.AbilitySet.Has(WasPressedSince)));

        bool WasPressedSince(Ability card) => card.Type.IsCard() && card.BegunAt > blow.BegunAt
            && (Overwhelms(card, blow) || (EndsByHealing(blow) || PutsUpShield(blow) ? IsMeantFor(card, blow) : !IsOfHealer(card)));
    }

    /// <summary>
    /// How much a card prefers this foe as its target, because it stops its great blow: the one that comes next, but rather one that waits for
    /// nobody else. It is asked in every frame and uses no memory.
    /// </summary>
    internal static float UrgencyOf(BaseStats foe, Ability answer) =>
        answer.Type.IsCard() && !IsAimedAtCrowd(answer) && FindSoonest(foe) is { } blow && Interrupts(answer, blow)
        ? (blow.IsHeldBack ? 1 : 2) + 1 / (1 + blow.RemainingCharge) : 0;

    /// <summary>
    /// Whether this ability does not make that foe dizzy. While it winds up a great blow no card does, unless that asks to be stopped. Nor does any
    /// while nothing hurts it before its next blow: players would only wait longer for that.
    /// </summary>
    internal static bool IsWithstood(Ability answer, BaseStats foe) => IsCovered(foe) || WarinessOf(foe)?.HasSeenThrough(answer) == true
        || (FindSoonest(foe) is { } blow ? !(answer.AbilitySource.Character is { } hero ? CallTo(hero, blow) == BlowAnswer.Stop
            : CallOf(blow) != BlowAnswer.Wait) : foe.IsSheltered);

    /// <summary>Whether it goes on with a great blow, since it knows this trick. A shield would keep off any other as well.</summary>
    internal static bool SeesThrough(BaseStats foe, Ability trick) =>
        FindSoonest(foe) is { } blow && CallOf(blow) is BlowAnswer.Stop or BlowAnswer.Either && !IsCovered(foe)
        && WarinessOf(foe)?.HasSeenThrough(trick) == true;

    /// <summary>Whether the maker of this blow, which is still to come, knows the card that would stop it otherwise, and has said so.</summary>
    public static bool IsUsedUp(Ability card, Ability next) => Stuns(card)
        && card.AbilitySource.Character is { } hero && CallTo(hero, next) == BlowAnswer.Stop
        && next.AbilitySource.Stats is { } foe && WarinessOf(foe)?.Remembers(card) == true;

    /// <summary>Whether the ability is under way and will stop the blow.</summary>
    private static bool IsOnItsWay(Ability answer, Ability blow) =>
        answer.State.Phase is AbilityPhase.Casting or AbilityPhase.InProgress && Stops(answer, blow) && Reaches(answer, blow);

    /// <summary>Whether this ability, which stops the blow, does so from where its hero stands and beside whatever else it stops.</summary>
    private static bool Reaches(Ability answer, Ability blow) => blow.AbilitySource.Stats is { } foe
        && (Overwhelms(answer, blow) || Stuns(answer, foe) || IsHealing(answer, blow) || (EndsByStrikes(blow) && Hits(answer, foe)));
}
