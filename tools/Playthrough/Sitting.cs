using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine.Loop;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Roster;
using Talvik.Run;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Worlds;

namespace Playthrough;

/// <summary>
/// One player's time with the game, over all its restarts. All of it follows from the seed: a frame begins only when the workers are
/// done, so the machine's speed plays no part. For that it needs a process of its own.
/// </summary>
internal sealed partial class Sitting(WindowlessOptions options) : WindowlessGame(options with { Lessons = true })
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
        var before = Belongings().ToList();
        _isBooting = true;
        Restart(after, killed);
        _isBooting = false;
        var (lost, gained) = (before.Except(Belongings()).ToList(), Belongings().Except(before).ToList());
        if (lost.Count + gained.Count > 0)
            throw new InvalidOperationException($"Before the restart: {string.Join(", ", lost)}. After it: {string.Join(", ", gained)}.");
    }

    /// <summary>Writes down what the player does, for the report of a failure.</summary>
    public void Note(string deed)
    {
        string note = $@"{TimeSpan.FromSeconds(Played):h\:mm\:ss\.f} {deed}";
        if (_notes.Count == NotesKept) _notes.Dequeue();
        _notes.Enqueue(note);
        Diary?.WriteLine(note);
    }

    /// <summary>
    /// Fails on a value in the save that is negative or no number, and on a text on the screen that is not filled in properly.
    /// </summary>
    public void Inspect()
    {
        if (SavedText is { } save && FindBadValue(JsonNode.Parse(save)) is { } bad)
            throw new InvalidOperationException($"The save holds {bad} at {bad.GetPath()}.");
        if (Ui.Texts().Find(BadText().IsMatch) is { } text) throw new InvalidOperationException($"The screen shows \"{text}\".");
    }

    private IEnumerable<string> Belongings() =>
    [
        $"player level {Service<IPlayerService>().PlayerLevel}",
        $"squad {string.Join(' ', Service<SquadService>().CurrentSquadCharacters.Select(static hero => hero.Name))}",
        .. Service<InventoryService>().Items().Where(static item => item.Value != 0)
        .Select(static item => $"{item.Value} {item.Key.AssetName}"),
        .. Service<CharacterService>().AllStates.Select(hero => $"{hero.Key.Name}: {(hero.Value.Unlocked ? "found" : "missing")}, "
            + $"level {hero.Value.Level}, rank {hero.Value.Rank}, {hero.Value.Tokens} tokens, "
            + $"{Service<SkillTreeService>().GetSkillPoints(hero.Key)} points"),
        .. Service<WorldDefinitionDatabase>().GetAllContents()
            .Select(world => $"{world.Name} at {Service<DungeonService>().GetDungeonState(world.DungeonDefinition).EvolutionLevel}"),
    ];

    private static JsonNode? FindBadValue(JsonNode? node) => node switch
    {
        JsonObject record => record.Select(static field => FindBadValue(field.Value)).FirstOrDefault(static bad => bad != null),
        JsonArray list => list.Select(FindBadValue).FirstOrDefault(static bad => bad != null),
        _ => node != null && BadValue().IsMatch(node.ToString()) ? node : null,
    };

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

    [GeneratedRegex(@"^(-\d|NaN$|-?Infinity$)")]
    private static partial Regex BadValue();

    [GeneratedRegex(@"NaN|Infinity|∞|\{\d|x-\d|-\d+/\d|-\d+[:hms]\b|Talvik\.\w|System\.\w")]
    private static partial Regex BadText();
}
