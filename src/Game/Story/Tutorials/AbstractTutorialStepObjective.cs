using Engine.Content;
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Installers;

namespace Talvik.Tutorials;

/// <summary>
/// Something that the player is shown or has to do in a lesson. It is done once and for all: when its lesson is given again in the same
/// run of the program, it is over at once.
/// </summary>
public abstract class AbstractTutorialStepObjective
{
    /// <summary>Seconds of game time before it begins.</summary>
    [Authored(Min = 0)] private float _delay;

    private readonly CurrentValue<bool> _completedSubject = new(false);

    public float Delay => _delay;

    private protected Container Container { get; private set; } = null!;

    public Observable<bool> ObserveCompleted() => _completedSubject;

    /// <summary>Begins. It may be over when the call returns.</summary>
    public virtual void Initialize() => Container = InjectionUtils.GetContainer();

    /// <summary>It is over, or nobody wants it any more.</summary>
    public abstract void Dispose();

    protected void Complete() => _completedSubject.Value = true;
}
