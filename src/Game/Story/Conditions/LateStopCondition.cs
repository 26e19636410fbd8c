using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Conditions;

/// <summary>
/// Holds as a foe asks to be stopped, in the first part of a clock whose last part pays double. Whoever saw "Double!" unexplained wondered about it
/// for a whole fight.
/// </summary>
public sealed class LateStopCondition : GameCondition
{
    /// <summary>Seconds for which the sign has been seen at least.</summary>
    private const float SeenFor = 0.25f;

    public override Observable<bool> ObserveConditionsMet()
    {
        var answers = Service<BlowAnswerService>();
        return Observable.EveryUpdate()
            .Select(_ => answers.MostUrgent is { IsOpen: true, Call: BlowAnswer.Stop, PaysLate: true, Blow: var blow } && !GreatBlows.IsLate(blow)
                && blow.CastTime - blow.RemainingCharge >= SeenFor && MayBreakIn(isUrgent: true, apart: 0))
            .DistinctUntilChanged();
    }
}
