using Engine.Streams;
using R3;

namespace Talvik.Tutorials;

// STAND-IN: who leads new players through their lessons
public sealed class FtueService
{
    private readonly CurrentValue<TutorialDefinition?> _activeTutorial = new(null);

    public Observable<TutorialDefinition?> ObserveActiveTutorial => _activeTutorial;
}
