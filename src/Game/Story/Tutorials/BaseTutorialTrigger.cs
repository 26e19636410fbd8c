using Engine.Streams;
using R3;

namespace Talvik.Tutorials;

/// <summary>Remembers that it was triggered, also when its lesson is over.</summary>
public abstract class BaseTutorialTrigger : ITutorialTrigger
{
    private protected readonly CurrentValue<bool> _triggeredSubject = new(false);
    private protected readonly CompositeDisposable _disposables = [];

    public bool Triggered => _triggeredSubject.Value;

    public virtual Observable<bool> ObserveTriggered() => _triggeredSubject;

    public virtual void Initialize()
    {
    }

    public virtual void Dispose() => _disposables.Clear();
}
