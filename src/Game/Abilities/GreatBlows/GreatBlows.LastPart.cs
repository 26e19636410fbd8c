using Engine.Loop;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Abilities;

// To end a great blow at once is safe, and brings mana. Whoever waits until it has almost come strikes its maker twice as hard, and whoever waits too
// long is hit.
public static partial class GreatBlows
{
    /// <summary>The share of a clock that is its last part.</summary>
    public const float LastPart = 0.5f;

    /// <summary>Seconds after a blow in which whoever presses a card still means to stop it.</summary>
    private const float JustMissed = 0.6f;

    /// <summary>
    /// Whether its maker would stand wide open if it were ended in that part: whatever word it asks by, if a card leaves them open at all.
    /// </summary>
    public static bool PaysLate(Ability blow) => !IsHasty(blow) && PaysAtAll(blow);

    /// <summary>Whether its short clock has no last part: nobody is paid for waiting.</summary>
    public static bool IsHasty(Ability blow) => blow.ChargeModule is AbilityGreatBlowChargeModule { IsHasty: true };

    /// <summary>The same for mana, which whoever ends it before that part gets. A hasty one has no such part.</summary>
    public static bool PaysAtAll(Ability blow) => CallOf(blow) != BlowAnswer.Wait && !IsLeftToOthers(blow)
        && blow.ChargeModule is AbilityGreatBlowChargeModule { PaysAtAll: true };

    /// <summary>Whether this blow is in the last part of its clock. Whatever says "Stop!" stops it late then.</summary>
    public static bool IsLate(Ability blow) => blow.RemainingCharge <= LastPart * blow.CastTime;

    /// <summary>
    /// Whether the squad was only just saved, by heroes of another role than it asks for. In a storm each answer counts in full.
    /// </summary>
    internal static bool WasOnlyJustStopped(Ability blow) =>
        blow.AbilitySource.Stats is { IsThing: false } && !Storm.Has(blow) && IsLeftToOthers(blow);

    /// <summary>Whether the player has ended it late, and its maker stands open for that.</summary>
    public static bool WasStoppedLate(Ability blow) =>
        blow.ChargeModule is AbilityGreatBlowChargeModule { WasStoppedLate: true } && !WasHealedByChoice(blow);

    /// <summary>Whether the player has ended it before its last part, or it has none.</summary>
    internal static bool WasStoppedEarly(Ability blow, Party? party) =>
        blow.ChargeModule is AbilityGreatBlowChargeModule { WasStoppedLate: false } && PaysAtAll(blow) && IsPlayersMerit(blow, party);

    /// <summary>Whether somebody stands who brings mana for that. It is asked in every frame and uses no memory.</summary>
    public static bool PaysEarly(Party? party)
    {
        foreach (var hero in party?.Members ?? [])
            if (!hero.Stats.IsDead && hero.AbilitySet.Has(static passive =>
                passive is PassiveAbility { PassiveTriggerModule: AbilityPassiveWellPlayedTriggerModule { IsForDaring: false } })) return true;
        return false;
    }

    /// <summary>
    /// The blow that came down a moment ago, if this card is ready and would have stopped it. While another one is on its way there is none, nor for
    /// healers: they still do good.
    /// </summary>
    public static Ability? FindJustMissed(Ability answer, CombatService combat)
    {
        if (answer.State.Phase != AbilityPhase.Idle || !answer.IsAffordable || IsOfHealer(answer) || IsAnyWoundUp(combat)) return null;
        return combat.ActiveEnemies.Where(static foe => !foe.IsDead).SelectMany(Of)
            .FirstOrDefault(blow => GameTime.Seconds - blow.FiredAt < JustMissed
                && AnswerTo(blow) is BlowAnswer.Stop or BlowAnswer.Strike or BlowAnswer.Either && Interrupts(answer, blow));
    }

    /// <summary>To be asked when a card is pressed: by the time it strikes more of the clock has run out.</summary>
    internal static void NoteLate(Ability blow)
    {
        if (IsLate(blow) && PaysLate(blow)) ((AbilityGreatBlowChargeModule)blow.ChargeModule).WasStoppedLate = true;
    }
}
