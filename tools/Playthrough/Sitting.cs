using Engine.Loop;
using Talvik.Host;

namespace Playthrough;

/// <summary>
/// One player's time with the game, over all its restarts. All of it follows from the seed: a frame begins only when the workers are
/// done, so the machine's speed plays no part. For that it needs a process of its own.
/// </summary>
internal sealed class Sitting(WindowlessOptions options) : WindowlessGame(options with { Lessons = true })
{
    private const int NotesKept = 25;

    /// <summary>The warning with which the game turns down a second click on a button that leads to another scene.</summary>
    private const string Refusal = "Tried to change environment while still loading!";

    private readonly Queue<string> _notes = new();
    private bool _isBooting;

    /// <summary>Seconds of each frame.</summary>
    public float FrameSeconds { get; set; } = 1 / 30f;

    /// <summary>Seconds for which the game has been open.</summary>
    public double Played { get; private set; }

    /// <summary>Told every note at once.</summary>
    public TextWriter? Diary { get; init; }

    public Inspector Inspector => field ??= new Inspector(this);
    public IEnumerable<string> LastNotes => _notes;

    /// <summary>The save as it lies on the disk; none before the first.</summary>
    public string? SavedText
    {
        get
        {
            WaitForWorkers();
            return File.Exists(SaveFile) ? File.ReadAllText(SaveFile) : null;
        }
    }

    /// <summary>Booting takes no time, because a very quick worker can save it a frame.</summary>
    public override void Frame() => Frame(_isBooting ? 0 : FrameSeconds);

    public void StartUp()
    {
        _isBooting = true;
        BootUp();
        _isBooting = false;
    }

    public void Frame(float seconds)
    {
        WaitForWorkers();
        Host.Step(seconds);
        Played += Math.Min(seconds, Clock.LongestStep);
        lock (Problems) Problems.RemoveAll(static problem => problem == Refusal);
        FailOnProblems();
    }

    public void Pass(double seconds)
    {
        for (double end = Played + seconds; Played < end;) Frame();
    }

    /// <summary>Restarts the game, and fails if anything that the player owned is different afterwards.</summary>
    public void StartAgain(TimeSpan after, bool killed)
    {
        Note($"{(killed ? "kill" : "close")} the game, start it {after} later");
        var before = Inspector.Belongings();
        _isBooting = true;
        Restart(after, killed);
        _isBooting = false;
        Inspector.CheckBelongings(before);
    }

    /// <summary>Writes down what the player does, for the report of a failure.</summary>
    public void Note(string deed)
    {
        string note = $@"{TimeSpan.FromSeconds(Played):h\:mm\:ss\.f} {deed}";
        if (_notes.Count == NotesKept) _notes.Dequeue();
        _notes.Enqueue(note);
        Diary?.WriteLine(note);
    }

    private static void WaitForWorkers()
    {
        ThreadPool.GetMaxThreads(out int all, out _);
        for (var spin = new SpinWait(); ; spin.SpinOnce())
        {
            long done = ThreadPool.CompletedWorkItemCount, waiting = ThreadPool.PendingWorkItemCount;
            ThreadPool.GetAvailableThreads(out int idle, out _);
            if (waiting == 0 && idle == all && done == ThreadPool.CompletedWorkItemCount) return;
        }
    }
}
