using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Host;
using Talvik.Scenes;
using Talvik.Tutorials;

namespace Lessons;

/// <summary>A new player who does only what the screen says, by clicks, and otherwise takes the one obvious button.</summary>
public sealed class Pupil(WindowlessGame game)
{
    private const float ThinkingTime = 0.25f;

    /// <summary>Seconds between two cards that nobody has asked for. Lessons come to whoever looks up between them.</summary>
    private const float BetweenCards = 1.5f;

    /// <summary>Seconds for which a lesson may leave the player alone in the college.</summary>
    private const float LongestSilence = 4;

    /// <summary>Buttons that a player takes unasked, in the order in which they catch the eye.</summary>
    private static readonly string[] Obvious = ["resume", "skip", "continue", "dismiss", "go", "claim", "invitation"];

    /// <summary>Ways out of a screen into which the player has strayed.</summary>
    private static readonly string[] Exits = ["close", "back", "quit", "college"];

    private double _nextThought, _nextCard, _lastDeed, _lastGuided;
    private int _turn;

    public FtueService Lessons => game.Service<FtueService>();

    /// <summary>Told what the player has clicked.</summary>
    public Action<string>? Clicked { get; init; }

    /// <summary>Presses the heroes' keys in turn whenever nothing else is asked for.</summary>
    public bool UsesCards { get; set; } = true;

    public string Position => Lessons.ActiveTutorial is { } lesson
        ? $"{lesson.Id} {Lessons.CurrentStep} {lesson.StepObjectives[Lessons.CurrentStep].GetType().Name}"
        : "no lesson";

    public bool HasLearnt(string id)
    {
        bool learnt = false;
        Lessons.ObserveCompletedTutorials().Take(1).Subscribe(done => learnt = done.Contains(id));
        return learnt;
    }

    /// <summary>Plays on until it happens. Time behind the loading screen does not count, since it depends on the machine.</summary>
    /// <param name="seconds">Left out, a whole run may lie between two lessons.</param>
    public void PlayUntil(Func<bool> happened, float seconds = 900)
    {
        _nextThought = _lastDeed = _lastGuided = GameTime.RealSeconds;
        bool loading = false;
        using var watch = game.Service<SceneLoaderService>().Loading.Subscribe(loads => loading = loads);
        for (int frames = (int)(seconds / WindowlessGame.FrameTime); !happened(); frames--)
        {
            if (loading || IsGuided()) _lastGuided = GameTime.RealSeconds;
            if (loading) game.WaitFor(() => !loading || happened());
            else if (frames < 0) throw new InvalidOperationException($"Stuck at {Position} in {game.Place.Name}; in reach: {InReach()}");
            else if (GameTime.RealSeconds - _lastGuided > LongestSilence)
                throw new InvalidOperationException($"No finger and no word at {Position}; to be read: {string.Join(" | ", game.Ui.Texts())}");
            else if (GameTime.RealSeconds >= _nextThought) Act();
            else game.Frame();
        }
    }

    /// <summary>In a run the fight itself tells what to do.</summary>
    private bool IsGuided() => Lessons.ActiveTutorial == null || game.Place.Name != "scenes/hub" || game.FingerTarget != null
        || Obvious.Any(name => game.Ui.TryFind(name) != null);

    private List<Control> Reachable() => game.Ui.Controls().FindAll(control => game.Ui.PointOn(control) != null);

    private string InReach() => string.Join(", ", Reachable().Select(static control => control.Object));

    private void Act()
    {
        _nextThought = GameTime.RealSeconds + ThinkingTime;
        if (game.FingerTarget != null)
        {
            Note("the finger");
            game.FollowFinger();
            return;
        }
        var buttons = Reachable();
        var names = GameTime.RealSeconds - _lastDeed > 3 ? Obvious.Concat(Exits) : Obvious;
        if (names.Select(name => buttons.Find(button => button.Object.Name == name))
            .FirstOrDefault(static button => button != null) is { } next)
        {
            Note(next.Object.ToString());
            game.Ui.ClickAt(game.Ui.PointOn(next)!.Value);
        }
        else if (UsesCards && GameTime.RealSeconds >= _nextCard)
        {
            _nextCard = GameTime.RealSeconds + BetweenCards;
            game.Ui.Key($"<Keyboard>/{1 + _turn++ % 3}");
        }
    }

    private void Note(string clicked)
    {
        _lastDeed = GameTime.RealSeconds;
        Clicked?.Invoke(clicked);
    }
}
