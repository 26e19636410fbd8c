using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Conditions;

/// <summary>
/// Holds as a foe's sign asks for this: once it has been seen, and before anybody has read it and pressed. Or before, while cards are kept for it.
/// Not for players who have done it right before. The words of a great boss's storm are left out, for that tells its own rule.
/// </summary>
public sealed class GreatBlowCondition : GameCondition
{
    /// <summary>Seconds for which the blow has been wound up at least, and at most if a press answers it.</summary>
    private const float SeenFor = 0.25f, Unanswered = 0.8f;

    /// <summary>What has to be done about it.</summary>
    [Authored] private BlowAnswer _use;

    /// <summary>
    /// Only for players who have let such a blow come down: whoever has understood the sign needs no words. One right answer does not prove that,
    /// since a lesson may have led to it.
    /// </summary>
    [Authored] private bool _onceMissed;

    /// <summary>While it is still to come, and cards say "Soon".</summary>
    [Authored] private bool _isForetold;

    public override Observable<bool> ObserveConditionsMet()
    {
        var (answers, practice, combat) = (Service<BlowAnswerService>(), Service<PracticeService>(), Service<CombatService>());
        return Observable.EveryUpdate()
            .Select(_ => (_isForetold ? IsComing(combat) : IsAsked(answers)) && (!_onceMissed || practice.HasMissed(_use))
                && MayBreakIn(isUrgent: true) && !(_onceMissed ? practice.HasUnderstood(_use) : practice.HasAnswered(_use)))
            .DistinctUntilChanged();
    }

    private bool IsComing(CombatService combat) => GreatBlows.FindForetold(combat) is { } next && GreatBlows.CallOf(next) == _use
        && Service<CardAdviceService>().IsAnyKeptFor(_use);

    private bool IsAsked(BlowAnswerService answers) => answers.MostUrgent is { } danger && danger.Call == _use
        && (_use == BlowAnswer.Wait ? danger.Answers.Contains(_use) && !HasActedSince(danger.Blow) : danger.HasHope) && !Storm.Has(danger.Blow)
        && danger.Blow.CastTime - danger.Blow.RemainingCharge is >= SeenFor and var seen && (seen <= Unanswered || _use == BlowAnswer.Wait);

    /// <summary>Whoever has played a card and set nothing off knows which ones may be played.</summary>
    private static bool HasActedSince(Ability blow) => Service<IPartyService>().LocalPlayerPartyValue?.Members
        .Any(hero => hero.AbilitySet.Has(card => card.Type.IsCard() && card.BegunAt > blow.BegunAt)) == true;
}
