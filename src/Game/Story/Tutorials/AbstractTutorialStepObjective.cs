using Engine.Content;
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Common.Services;
using Talvik.Time;

namespace Talvik.Tutorials;

/// <summary>
/// Something that the player is shown or has to do in a lesson. It is done once and for all: when its lesson is given again in the same
/// run of the program, it is over at once.
/// </summary>
public abstract class AbstractTutorialStepObjective
{
    /// <summary>Seconds of game time before it begins. No click gets through meanwhile.</summary>
    [Authored(Min = 0)] private float _delay;

    private readonly CurrentValue<bool> _completedSubject = new(false);
    private readonly CompositeDisposable _disposables = [];
    private TimeService? _timeService;

    public float Delay => _delay;

    /// <summary>The player has got away from what the step is about, and nothing on the screen shows the way back.</summary>
    internal virtual bool IsLost => false;

    /// <summary>The active scene's container. It is asked anew each time, since a step can outlive the scene in which it began.</summary>
    private protected static Container Container => InjectionUtils.GetContainer();
    private protected FtueService Ftue { get; private set; } = null!;

    public Observable<bool> ObserveCompleted() => _completedSubject;

    /// <summary>Begins the step, which may complete inside this call.</summary>
    public virtual void Initialize()
    {
        Ftue = Container.Resolve<FtueService>();
        _timeService = Container.Resolve<TimeService>();
    }

    /// <summary>Called when the step has completed or is abandoned. What it did to the game stays.</summary>
    public virtual void Dispose()
    {
        _disposables.Clear();
        Unfreeze();
    }

    /// <summary>Has the player do it once more.</summary>
    internal void Repeat() => _completedSubject.Value = false;

    protected void Complete() => _completedSubject.Value = true;

    /// <summary>Ends the subscription when the step is disposed.</summary>
    protected void Keep(IDisposable subscription) => _disposables.Add(subscription);

    protected void CompleteOn<T>(Observable<T> signal) => Keep(signal.Subscribe(_ => Complete()));

    /// <summary>Reacts to each value until the step is disposed. What a reaction puts into its group ends before the next one.</summary>
    protected void Watch<T>(Observable<T> source, Action<T, CompositeDisposable> react) => source.Watch(_disposables, react);

    /// <summary>Stops the game until <see cref="Unfreeze"/> or the end of the step. The pauses of others are not touched.</summary>
    protected void Freeze() => _timeService!.TimeScaleFactor.AddFactor(this, new(this, Factor: 0));

    protected void Unfreeze() => _timeService?.TimeScaleFactor.RemoveFactor(this, this);
}
