using Engine.Loop;
using Talvik.Files;
using Talvik.Host;

namespace Playthrough;

/// <summary>
/// One player's time with the game, over all its restarts. All of it follows from the seed.
/// </summary>
internal sealed class Sitting(WindowlessOptions options) : WindowlessGame(options with { Lessons = true })
{
    private const int NotesKept = 25;

    /// <summary>The warning with which the game turns down a second click on a button that leads to another scene.</summary>
    private const string Refusal = "Tried to change environment while still loading!";

    private readonly Queue<string> _notes = new();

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
            LocalFileHandler.FinishWriting();
            return File.Exists(SaveFile) ? File.ReadAllText(SaveFile) : null;
        }
    }

    public override void Frame() => Frame(FrameSeconds);

    public void Frame(float seconds)
    {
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
        Restart(after, killed);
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
}
