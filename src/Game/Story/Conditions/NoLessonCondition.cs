using Engine.Streams;
using R3;
using Talvik.Tutorials;

namespace Talvik.Conditions;

/// <summary>Holds when no lesson has run for a moment: what can wait must not throw out another lesson, or come between two of a chain.</summary>
public sealed class NoLessonCondition : GameCondition
{
    private static readonly TimeSpan Calm = TimeSpan.FromSeconds(0.5);

    public override Observable<bool> ObserveConditionsMet() => Service<FtueService>().ObserveInTutorial()
        .Select(static teaching => teaching
            ? Observable.Return(false)
            : Observable.Timer(Calm, StreamTime.Real).Select(static _ => true).Prepend(false))
        .Switch().DistinctUntilChanged();
}
