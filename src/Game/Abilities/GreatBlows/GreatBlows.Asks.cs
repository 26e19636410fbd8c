using Talvik.Chests;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Abilities;

// While it is wound up it asks for something, and players tell great blows apart by that word. One word, one role: tanks stop, strikers break,
// healers heal.
public static partial class GreatBlows
{
    /// <summary>What has to be done about it, without regard to shields.</summary>
    public static BlowAnswer AnswerTo(Ability blow)
    {
        foreach (var module in blow.OnChannelModules)
            if (module is AbilityBlowAnswerModule { Answer: var answer }) return answer;
        return BlowAnswer.Stop;
    }

    /// <summary>The word that belongs to it, also before its shield is up and when that is broken.</summary>
    public static BlowAnswer KindOf(Ability blow) => PutsUpShield(blow) ? BlowAnswer.Strike : AnswerTo(blow);

    /// <summary>
    /// What players are asked to do about it, whether or not anybody is ready. Cards, signs and rings say it. Where nobody stands any more whose word
    /// it is, the tanks help out, and without them the strikers: no great blow comes that the squad can do nothing about.
    /// </summary>
    public static BlowAnswer CallOf(Ability blow)
    {
        var (kind, foe) = (KindOf(blow), blow.AbilitySource.Stats!);
        if (kind == BlowAnswer.Either)
        {
            if (!foe.Faces(CharacterRole.Healer)) kind = BlowAnswer.Stop;
            else if (foe.Faces(CharacterRole.Tank)) return kind;
            else return BlowAnswer.Heal;
        }
        // A shield is left of something else, or a friend has put it up. It is announced by the word that it will come with, and lands with that.
        if (kind == BlowAnswer.Stop && IsCovered(foe) && (blow.Phase is AbilityPhase.Casting or AbilityPhase.InProgress || IsForetold(blow)))
            kind = BlowAnswer.Strike;
        if (kind == BlowAnswer.Wait || foe.Faces(RoleFor(kind))) return kind;
        return foe.Faces(CharacterRole.Tank) ? BlowAnswer.Stop : BlowAnswer.Strike;
    }

    /// <summary>Whether others do it than those whose word it is. That saves the squad, and no more.</summary>
    internal static bool IsLeftToOthers(Ability blow) => KindOf(blow) is var kind and not BlowAnswer.Wait && blow.AbilitySource.Stats is { } foe
        && !foe.Faces(RoleFor(kind)) && !(kind == BlowAnswer.Either && foe.Faces(CharacterRole.Healer));

    /// <summary>Whether this ability is of the right role for the blow. What is nobody's card may do anything.</summary>
    internal static bool IsMeantFor(Ability answer, Ability blow) => answer.AbilitySource.Character is not { } hero || IsMeantFor(hero, blow);

    public static bool IsMeantFor(Character hero, Ability blow) => CallTo(hero, blow) != null;

    /// <summary>What it asks of this hero, if it is their word: where players choose, each role has its own.</summary>
    public static BlowAnswer? CallTo(Character hero, Ability blow)
    {
        var call = CallOf(blow);
        if (call == BlowAnswer.Either) call = hero.Config.Role == CharacterRole.Healer ? BlowAnswer.Heal : BlowAnswer.Stop;
        return call != BlowAnswer.Wait && hero.Config.Role == RoleFor(call) ? call : null;
    }

    /// <summary>
    /// What a great boss will ask of this hero in a moment. In its storm, and as it gets up for the last time, players know that before it winds
    /// up the blow. Whoever is asked for something now does that first.
    /// </summary>
    public static BlowAnswer? FindNextCallTo(Character hero, CombatService combat)
    {
        foreach (var foe in combat.ActiveEnemies)
            if (FindSoonest(foe) is { } now && CallTo(hero, now) != null) return null;
        foreach (var foe in combat.ActiveEnemies)
            if (!foe.IsDead && foe.ComponentCache.GetCachedComponent<LastStand>()?.NextCall is { Phase: not AbilityPhase.Casting } next)
                return CallTo(hero, next);
        return null;
    }

    /// <summary>What a great boss asks for in its last acts, now or next: until then nothing else hurts it.</summary>
    public static BlowAnswer? FindOnlyCall(CombatService combat) => FindOnlyBlow(combat) is { } next ? CallOf(next) : null;

    /// <summary>The blow by which it does.</summary>
    public static Ability? FindOnlyBlow(CombatService combat) => combat.ActiveEnemies.Where(static foe => !foe.IsDead)
        .Select(static foe => foe.ComponentCache.GetCachedComponent<LastStand>()?.NextCall).FirstOrDefault(static next => next != null);

    /// <summary>Whether healers answer it: by healing whoever it is after, or anybody if it is after all.</summary>
    internal static bool EndsByHealing(Ability blow) => AnswerTo(blow) is BlowAnswer.Heal or BlowAnswer.Either;

    /// <summary>Whether it is after one hero alone, whom healers can save from it.</summary>
    internal static bool IsAfterOne(Ability blow) => EndsByHealing(blow) && blow.CastType != AbilityCastType.Self;

    /// <summary>The hero whom healers have to save from it, if it is after one alone.</summary>
    public static BaseStats? FindPrey(Ability blow) => IsAfterOne(blow) ? blow.AimedAt : null;

    /// <summary>Those that are on their way beside it and end with it, because players see one threat in them and read one word.</summary>
    internal static IEnumerable<Ability> FindTwins(Ability blow) =>
        blow.ChargeModule is AbilityGreatBlowChargeModule charge ? charge.FindTwins() : [];

    /// <summary>
    /// What another foe winds up beside it and asks for something else by, or has done so until a moment ago. Both count: one card answers only one.
    /// </summary>
    public static Ability? FindPartner(Ability blow) => (blow.ChargeModule as AbilityGreatBlowChargeModule)?.FindPartner()?.BaseAbility;

    /// <summary>Whether the other one was dropped before it: players have answered both.</summary>
    public static bool EndsPair(Ability blow) => blow.ChargeModule is AbilityGreatBlowChargeModule { HasEndedPair: true };

    /// <summary>Whether foes of one kind ask for the same by both.</summary>
    internal static bool AreTwins(Ability blow, Ability other) => blow.AbilitySource.Stats is { } foe && other.AbilitySource.Stats is { } friend
        && foe != friend && foe.Name == friend.Name && KindOf(blow) == KindOf(other);

    /// <summary>Whether it comes down on a place where nobody will be hit, as it looks now.</summary>
    public static bool IsWasted(Ability blow) => AnswerTo(blow) != BlowAnswer.Wait
        && BlowRing.HitsAllInside(blow) && blow.Rings.Count > 0 && !blow.Rings.Exists(static ring => ring.MarksAnybody);

    /// <summary>Whether its maker holds something that players get if they break it in time.</summary>
    public static bool IsGift(Ability blow) => Offer.Of(blow) != null;

    /// <summary>How players read it on foes, cards and finds.</summary>
    internal static string WordFor(BlowAnswer answer) => answer switch
    {
        BlowAnswer.Heal => "Heal!",
        BlowAnswer.Strike => "Break it!",
        BlowAnswer.Wait => "Wait!",
        BlowAnswer.Either => "Stop or heal!",
        _ => "Stop!",
    };

    /// <summary>What players were asked for when it last landed.</summary>
    internal static BlowAnswer MissedCallOf(Ability blow) => (blow.ChargeModule as AbilityGreatBlowChargeModule)?.Missed ?? KindOf(blow);

    /// <summary>Whether somebody had the right card for it ready then, and too little mana.</summary>
    internal static bool WasTooDear(Ability blow) => blow.ChargeModule is AbilityGreatBlowChargeModule { WasTooDear: true };

    /// <summary>How players read on a card why its hero has fallen: nobody did what this foe had asked for.</summary>
    public static string WordForMissed(Ability blow) => MissedCallOf(blow) switch
    {
        BlowAnswer.Heal => "Not healed",
        BlowAnswer.Strike => "Not broken",
        BlowAnswer.Wait => "Too soon",
        _ => "Not stopped",
    };

    /// <summary>Whose word it is; of two the first.</summary>
    internal static CharacterRole RoleFor(BlowAnswer call) => call switch
    {
        BlowAnswer.Heal => CharacterRole.Healer,
        BlowAnswer.Strike => CharacterRole.DPS,
        _ => CharacterRole.Tank,
    };
}
