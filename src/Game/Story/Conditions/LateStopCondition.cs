using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Conditions;

/// <summary>
/// Holds as a foe asks to be stopped, in the first part of a clock whose last part pays double. Whoever saw "Double!" unexplained wondered about it
/// for a whole fight: signs say it only from then on.
/// </summary>
public sealed class LateStopCondition : GameCondition
{
    /// <summary>Seconds for which the sign has been seen at least.</summary>
    private const float SeenFor = 0.25f;

    /// <summary>Seconds of play from another explanation: the same sign may just have had one.</summary>
    private const double Soon = 5;

    public override Observable<bool> ObserveConditionsMet()
    {
        var answers = Service<BlowAnswerService>();
        return Observable.EveryUpdate()
            .Select(_ => answers.MostUrgent is { IsOpen: true, Call: BlowAnswer.Stop or BlowAnswer.Either, PaysLate: true, Blow: var blow }
                && !GreatBlows.IsLate(blow) && blow.CastTime - blow.RemainingCharge >= SeenFor && MayBreakIn(isUrgent: true, Soon))
            .DistinctUntilChanged();
    }
}
