using Engine.Streams;
using R3;

namespace Talvik.Tutorials;

// STAND-IN: who leads new players through their lessons, step by step
public sealed class FtueService
{
    private readonly CurrentValue<TutorialDefinition?> _activeTutorial = new(null);

    public Observable<TutorialDefinition?> ObserveActiveTutorial => _activeTutorial;

    public Observable<(TutorialDefinition Tutorial, TutorialState State, float Duration)> ObserveTutorialUpdated() => Observable.Never<(TutorialDefinition, TutorialState, float)>();
}

public enum TutorialState { ToDo, Started, InProgress, Completed }
