using R3;

namespace Talvik.Tutorials;

// STAND-IN: the lessons, one step after another
public sealed class FtueService
{
    public Observable<(TutorialDefinition Tutorial, TutorialState State, float Duration)> ObserveTutorialUpdated() => Observable.Never<(TutorialDefinition, TutorialState, float)>();
}

public enum TutorialState { ToDo, Started, InProgress, Completed }
