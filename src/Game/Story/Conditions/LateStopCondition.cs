using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Conditions;

/// <summary>
/// Holds in a quiet moment of a fight in which a foe will ask to be stopped next, for players who can do that. The next thing to learn is to wait
/// until it pays double: those who have done so by chance wonder what the sign meant.
/// </summary>
public sealed class LateStopCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, practice) = (Service<CombatService>(), Service<PracticeService>());
        return Observable.EveryUpdate()
            .Select(_ => GreatBlows.FindForetold(combat) is { } next && GreatBlows.CallOf(next) == BlowAnswer.Stop && GreatBlows.PaysLate(next)
                && practice.HasUnderstood(BlowAnswer.Stop) && !GreatBlows.IsAnyWoundUp(combat) && !GreatBlows.IsAnyOpen(combat) && MayBreakIn())
            .DistinctUntilChanged();
    }
}
