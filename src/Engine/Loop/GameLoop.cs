using System.Collections.Concurrent;
using Engine.Diagnostics;
using Engine.Injection;
using Engine.Input;
using Engine.Navigation;
using Engine.Objects;
using Engine.Physics;
using Engine.Rendering;
using Engine.Scenes;
using Engine.Streams;
using Engine.Ui;

namespace Engine.Loop;

/// <summary>
/// The heart of one running game: moves everything on by a frame, in a fixed order.
/// Whoever drives it (the window, or a test at any speed) says how much time has passed.
/// All that exists once in a game hangs on its loop, so several games can run in a process, each on a thread of its own.
/// </summary>
public sealed class GameLoop : IDisposable
{
    /// <summary>The game that runs on the calling thread.</summary>
    [ThreadStatic] private static GameLoop? _here;

    /// <summary>The game for which a worker does something. Looking it up takes longer.</summary>
    private static readonly AsyncLocal<GameLoop?> Sender = new();

    private readonly List<Action>[] _steps;
    private readonly ConcurrentDictionary<Type, object> _own = []; // workers may ask too
    private readonly List<object> _walked = [];
    private readonly MainThread _mainThread;
    private TaskScheduler _workers = TaskScheduler.Default;
    private SynchronizationContext? _outerContext;

    /// <param name="start">A made-up date at which the game starts. Without one it goes by the device's clock.</param>
    public GameLoop(DateTime? start)
    {
        Clock = new Clock(start);
        _steps = new List<Action>[Enum.GetValues<FramePhase>().Length];
        for (int i = 0; i < _steps.Length; i++) _steps[i] = [];
        _mainThread = new MainThread();
        MoveHere();

        Waits = new Waits(this);
        Behaviours = new BehaviourSteps(this);
        Scenes = new SceneList();
        StreamTime.Connect();
        On(FramePhase.Waits, _mainThread.Run);
        On(FramePhase.Walkers, () => Crowd.Step(Clock.Delta));
        On(FramePhase.Contacts, Contacts.Step);
        Timers = new LoopTimers(this, scaled: true);
        Frames = new LoopFrames(this, FramePhase.Streams);
        RealTimers = new LoopTimers(this, scaled: false);
        Delays = new LoopFrames(this, FramePhase.Delays);
    }

    /// <summary>The game of whoever asks.</summary>
    public static GameLoop Current => Present ?? throw new InvalidOperationException("No game is running.");
    public static bool IsRunning => Present != null;
    internal static GameLoop? Present => _here ?? Sender.Value;

    /// <summary>
    /// What the calling thread is walking through, while others may leave or join. The game's own thread does so all the time, and keeps
    /// it.
    /// </summary>
    internal static List<object> Walked => _here?._walked ?? [];

    internal event Action<LogEntry>? Logged;

    public Clock Clock { get; }
    public SceneList Scenes { get; }
    public Crowd Crowd { get; } = new();
    public ContactWorld Contacts { get; } = new();
    public GameInput Input => field ??= new GameInput(this);
    public GameUi Ui => field ??= new GameUi(this);

    /// <summary>The services that live as long as the game, once they are there.</summary>
    public Container? Services { get; set; }

    /// <summary>The game's look.</summary>
    public PaintBox? PaintBox { get; set; }

    /// <summary>All chance in the game follows from it.</summary>
    public Random Random { get; set; } = Random.Shared;

    internal Vector2 ScreenSize { get; set; } = GameScreen.Design;
    internal Area SafeArea { get; set; }
    internal List<DebugLine> DebugLines { get; } = [];
    internal LoopTimers Timers { get; }
    internal LoopTimers RealTimers { get; }
    internal LoopFrames Frames { get; }
    internal LoopFrames Delays { get; }
    internal Waits Waits { get; }
    internal BehaviourSteps Behaviours { get; }

    internal void Tell(LogEntry entry) => Logged?.Invoke(entry);

    /// <summary>
    /// Something else that there is once in a game, made when it is first asked for. Static fields would mix up the games.
    /// </summary>
    public T Own<T>() where T : class, new() => (T)_own.GetOrAdd(typeof(T), static _ => new T());

    /// <summary>Has a worker do what would hold up a frame, such as reading a file. It never begins inside the call.</summary>
    public Task<T> Work<T>(Func<T> work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.DenyChildAttach, _workers);

    /// <summary>
    /// Has the next frames do what workers would. However slow or busy the machine is, the game then goes the same way, and no time
    /// passes in it while a file is read.
    /// </summary>
    public void WorkAlone() => _workers = TaskScheduler.FromCurrentSynchronizationContext();

    /// <summary>Calls the step once a frame, behind those already there in its phase.</summary>
    public void On(FramePhase phase, Action step) => _steps[(int)phase].Add(step);

    public void Off(FramePhase phase, Action step) => _steps[(int)phase].Remove(step);

    /// <summary>Makes the calling thread the one on which the game runs. So a worker can make a game ready and hand it over.</summary>
    public void MoveHere()
    {
        _here = Sender.Value = this;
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
        if (_here == this) _here = null;
        if (Sender.Value == this) Sender.Value = null;
    }
}
