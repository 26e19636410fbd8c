using Engine.Diagnostics;
using Engine.Navigation;
using Engine.Objects;
using Engine.Physics;
using Engine.Scenes;
using Engine.Streams;

namespace Engine.Loop;

/// <summary>
/// The heart of one running game: moves everything on by a frame, in a fixed order.
/// Whoever drives it (the window, or a test at any speed) says how much time has passed.
/// </summary>
public sealed class GameLoop : IDisposable
{
    [ThreadStatic] private static GameLoop? _current;

    private readonly List<Action>[] _steps;
    private readonly Dictionary<Type, object> _own = [];
    private readonly MainThread _mainThread;
    private SynchronizationContext? _outerContext;

    /// <param name="start">A made-up date at which the game starts. Without one it goes by the device's clock.</param>
    public GameLoop(DateTime? start)
    {
        _current = this;
        Clock = new Clock(start);
        _steps = new List<Action>[Enum.GetValues<FramePhase>().Length];
        for (int i = 0; i < _steps.Length; i++) _steps[i] = [];
        _mainThread = new MainThread();
        MoveHere();

        Waits = new Waits(this);
        Behaviours = new BehaviourSteps(this);
        Scenes = new SceneList();
        On(FramePhase.Waits, _mainThread.Run);
        On(FramePhase.Walkers, () => Crowd.Step(Clock.Delta));
        On(FramePhase.Contacts, Contacts.Step);
        Streams = StreamTime.Connect(this);
    }

    /// <summary>The game that runs in this process. There is one at a time.</summary>
    public static GameLoop Current => _current ?? throw new InvalidOperationException("No game is running.");
    public static bool IsRunning => _current != null;

    public Clock Clock { get; }
    public SceneList Scenes { get; }
    public Crowd Crowd { get; } = new();
    public ContactWorld Contacts { get; } = new();
    internal StreamTime.Providers Streams { get; }
    internal Waits Waits { get; }
    internal BehaviourSteps Behaviours { get; }

    /// <summary>What there is once in each game. It is made when it is first asked for, and goes along to another thread.</summary>
    public T Own<T>(Func<GameLoop, T> make) where T : class =>
        (T)(_own.TryGetValue(typeof(T), out object? known) ? known : _own[typeof(T)] = make(this));

    /// <summary>Calls the step once a frame, behind those already there in its phase.</summary>
    public void On(FramePhase phase, Action step) => _steps[(int)phase].Add(step);

    public void Off(FramePhase phase, Action step) => _steps[(int)phase].Remove(step);

    /// <summary>Makes the calling thread the one on which the game runs. So a worker can make a game ready and hand it over.</summary>
    public void MoveHere()
    {
        _current = this;
        _outerContext = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(_mainThread);
    }

    /// <summary>One frame. A step that fails is reported and the others go on.</summary>
    public void Step(float realSeconds)
    {
        var callers = SynchronizationContext.Current; // a test runner brings its own, to which nothing of the game may be posted
        SynchronizationContext.SetSynchronizationContext(_mainThread);
        Clock.Advance(realSeconds);
        foreach (var phase in _steps)
        {
            for (int i = 0; i < phase.Count; i++)
            {
                try
                {
                    phase[i]();
                }
                catch (Exception exception)
                {
                    Log.Exception(exception);
                }
            }
            Waits.ResumeCancelled();
        }
        SynchronizationContext.SetSynchronizationContext(callers);
    }

    public void Dispose()
    {
        Scenes.Dispose();
        Waits.Dispose();
        SynchronizationContext.SetSynchronizationContext(_outerContext);
        if (_current == this) _current = null;
    }
}
