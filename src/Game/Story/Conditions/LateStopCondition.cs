using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Conditions;

/// <summary>
/// Holds in a quiet moment of a fight in which a foe will ask to be stopped next, for players who do that but hardly ever wait until it pays double.
/// </summary>
public sealed class LateStopCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, practice) = (Service<CombatService>(), Service<PracticeService>());
        return Observable.EveryUpdate()
            .Select(_ => GreatBlows.FindForetold(combat) is { } next && GreatBlows.PaysLate(next) && practice.StopsTooEarly
                && !GreatBlows.IsAnyWoundUp(combat) && !GreatBlows.IsAnyOpen(combat) && MayBreakIn())
            .DistinctUntilChanged();
    }
}
