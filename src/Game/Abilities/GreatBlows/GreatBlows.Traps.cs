using Engine.Loop;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;

namespace Talvik.Abilities;

// Some come only if a card strikes anybody. Whoever waits is spared, and healing is always fine.
public static partial class GreatBlows
{
    /// <summary>
    /// Seconds in which players still press what they had meant to before a foe began to wait for that, and are only told so. Whoever has had time to
    /// read it decides.
    /// </summary>
    private const float Surprise = 0.9f;

    /// <summary>
    /// Seconds before its end from which on a press only waits for that: whoever counts along with its clock is not punished for a blink.
    /// </summary>
    private const float NearlyOver = 0.5f;

    /// <summary>
    /// Whether this ability sets off whoever waits for that: all do that strike, whomever. Only what another great blow asks for at the
    /// same time is no mistake.
    /// </summary>
    public static bool Provokes(Ability ability, CombatService combat) =>
        IsAttack(ability) && !FindWoundUp(combat).Any(blow => AnswerTo(blow) != BlowAnswer.Wait && !IsGift(blow) && Stops(ability, blow));

    /// <summary>Whether somebody waits for this ability to strike. It is asked in every frame.</summary>
    internal static bool WouldSetOff(Ability ability, CombatService combat)
    {
        foreach (var foe in combat.ActiveEnemies)
            if (FindSoonest(foe) is { } blow && AnswerTo(blow) == BlowAnswer.Wait) return Provokes(ability, combat);
        return false;
    }

    /// <summary>Whether this ability would provoke a foe that nobody can have noticed yet, or that calms down in a moment.</summary>
    public static bool WouldBeSurprised(Ability ability, CombatService combat) =>
        FindWoundUp(combat).Any(static blow => AnswerTo(blow) == BlowAnswer.Wait && (IsSudden(blow) || IsNearlyOver(blow)))
        && Provokes(ability, combat);

    /// <summary>Whether this ability would provoke somebody who calms down in a moment. Then it comes after that.</summary>
    public static bool ComesTooSoon(Ability ability, CombatService combat) =>
        FindWoundUp(combat).Any(static blow => AnswerTo(blow) == BlowAnswer.Wait && IsNearlyOver(blow)) && Provokes(ability, combat);

    /// <summary>Whether anybody holds a card back that would set it off: nobody is praised for waiting with an empty hand.</summary>
    internal static bool IsAnyHeldBack(Party? party) =>
        party?.Members.Any(static hero => hero.AbilitySet.Card is { } card && IsAttack(card) && card.CanCast(target: null)) == true;

    /// <summary>Whether it has only just begun.</summary>
    internal static bool IsSudden(Ability blow) => GameTime.Seconds - blow.BegunAt < Surprise;

    private static bool IsNearlyOver(Ability blow) => blow.RemainingCharge <= NearlyOver;

    private static bool IsAttack(Ability ability) => !IsOfHealer(ability) && (Strikes(ability) || Stuns(ability));

    /// <summary>Whatever healers do helps somebody, also if it strikes foes by the way.</summary>
    internal static bool IsOfHealer(Ability ability) => ability.AbilitySource.Character?.Config.Role == CharacterRole.Healer;
}
