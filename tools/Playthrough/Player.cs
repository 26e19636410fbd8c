using Engine.Objects;
using Engine.Ui;
using Talvik.Navigation;
using Talvik.Tutorials;
using static Playthrough.Hands;

namespace Playthrough;

/// <summary>Answers what the game asks, plays runs, and finds the way back to the courtyard, all by what is on the screen.</summary>
internal sealed class Player(Sitting game, Hands hands, Random random)
{
    /// <summary>Seconds between two looks at the screen.</summary>
    public const float Glance = 0.3f;

    /// <summary>Seconds that the longest run may take, with all that follows it.</summary>
    private const float LongestRun = 3600;

    /// <summary>Seconds in which the college's screens must be left, and for which a run may be slowed or hide its pause button.</summary>
    private const float LongestInHub = 600, LongestHold = 300;

    /// <summary>Seconds for which a control is awaited while the game asks for nothing else.</summary>
    private const float LongestWait = 4;

    private static readonly string[] Answers = ["resume", "continue", "dismiss", "locker-opening", "quests/claim", "signs/invitation"];
    private static readonly string[] Exits = ["close", "back", "done", "tabs/college"];

    private readonly Fighter _fighter = new(game, hands, random);

    /// <summary>
    /// Presses the heroes' cards, drinks potions and takes side doors that look fair. Otherwise all is left to auto-play.
    /// </summary>
    public bool PlaysWell { get; set; }

    /// <summary>Leaves fights to the heroes' plain attacks.</summary>
    public bool OnlyWatches { get; set; }

    /// <summary>Leaves a run through the pause menu instead of playing it.</summary>
    public bool GivesUp { get; set; }

    public bool SkipsPictures { get; set; }

    /// <summary>Whoever has lost a run keeps gems for revives from then on.</summary>
    public bool HasEverLost { get; private set; }

    /// <summary>Set by a lost run: the next one goes to the first realm.</summary>
    public bool WantsAnEasyRun { get; set; }

    /// <summary>Called after each look at the screen. It may throw, to make the player stop whatever they are doing.</summary>
    public Action? Meanwhile { get; set; }

    public bool IsInHub => game.Place.Name == "scenes/hub";

    private SceneObject? UnderFinger =>
        game.Service<FtueService>().FingerPointer is { } finger ? GameUi.Current.TopHit(finger.TargetScreenRect.Middle)?.Object : null;

    private bool IsCurtained => game.Loop.Scenes.Find("scenes/loading") != null;

    /// <summary>Gets into the courtyard from wherever the player is, and returns when it has been quiet for a while.</summary>
    public void GoHome(float quiet = 2)
    {
        double started = game.Played, disturbed = started, lastAway = started, lastFree = started;
        for (; ; Wait(Glance))
        {
            if (game.Played - started > LongestRun || game.Played - lastAway > LongestInHub)
                throw Lost("There is no way back to the courtyard");
            if (game.Played - lastFree > LongestHold) throw Lost("The run stays slowed or without its pause button");
            if (!IsInHub) lastAway = game.Played;
            if (IsInHub || (game.Loop.Clock.Scale >= 1 && hands.Find("pause/button") != null)) lastFree = game.Played;
            if (Answer() || hands.Find("signs/play") == null)
            {
                disturbed = game.Played;
                if (IsInHub) Leave();
                else Fight();
            }
            else if (game.Played - disturbed >= quiet) break;
        }
        game.Inspector.CheckCourtyard();
    }

    /// <summary>Waits until a control can be clicked, and answers what the game asks meanwhile.</summary>
    /// <exception cref="Distracted">The game has led the player elsewhere.</exception>
    public Control Await(string path)
    {
        Wait(Glance);
        double started = game.Played, busy = started;
        for (; IsInHub && game.Played - busy < LongestWait && game.Played - started < LongestInHub; Wait(Glance))
        {
            if (Answer() || hands.InReach.Count == 0) busy = game.Played;
            else if ((hands.Find(path) ?? hands.All(path).Find(hands.ScrollTo)) is { } control) return control; // a list stays where it was left
        }
        throw new Distracted($"'{path}' does not come");
    }

    /// <summary>Clicks a control as soon as it can be clicked.</summary>
    public void Use(string path) => hands.Click(Await(path));

    /// <summary>Clicks an entry of a list, which may have to be scrolled to.</summary>
    public void Use(Control entry)
    {
        if (!hands.ScrollTo(entry) || !hands.Click(entry)) throw new Distracted($"'{entry.Object}' cannot be reached");
    }

    public void Wait(double seconds)
    {
        game.Pass(seconds);
        Meanwhile?.Invoke();
    }

    /// <summary>Follows a lesson's finger, or takes the one obvious button.</summary>
    /// <returns>False if the game asks for nothing.</returns>
    public bool Answer()
    {
        if (game.FingerTarget != null)
        {
            game.Note("follow the finger");
            game.FollowFinger();
            return true;
        }
        if (GivesUp && hands.Find("pause/panel/resume") != null && hands.Find("pause/panel/quit") == null) GivesUp = false; // a lesson is on
        return (GivesUp && hands.Click("pause/panel/quit")) || (SkipsPictures && hands.Click("top/skip")) || Answers.Any(hands.Click);
    }

    public InvalidOperationException Lost(string what) => new($"{what} in {game.Place.Name}. "
        + $"Lesson: {game.Service<FtueService>().ActiveTutorial?.Id} {game.Service<FtueService>().CurrentStep}\n"
        + $"Finger: {game.Service<FtueService>().FingerPointer?.TargetScreenRect} in {GameScreen.Size}, on {UnderFinger}\n"
        + $"In reach: {string.Join(", ", hands.InReach.Select(static control => control.Object))}\n"
        + $"To be read: {string.Join(" | ", game.Ui.Texts())}");

    private bool Leave() => hands.Find("signs/play") == null && !IsCurtained && Exits.Any(hands.Click);

    private void Fight()
    {
        if (!IsCurtained && hands.Find("hud/auto") != null) game.Inspector.CheckFight();
        if (Leave() || Revive() || (GivesUp && hands.Click("pause/button")) || ChooseDoor()) return;
        bool isAuto = hands.Find("hud/auto") is Toggle { On: true };
        if (isAuto == (PlaysWell || OnlyWatches) && hands.Click("hud/auto")) return;
        if (!isAuto && !OnlyWatches) _fighter.Act();
    }

    private bool Revive()
    {
        if ((!GivesUp && hands.Click("offer/revive")) || hands.Click("offer/quit")) return true;
        if (!hands.Click("question/quit")) return false;
        (HasEverLost, WantsAnEasyRun) = (true, true);
        return true;
    }

    private bool ChooseDoor()
    {
        var doors = hands.All("doors/go").FindAll(hands.CanReach);
        var side = doors.Find(static door => Shown<NavigationButtonModel>(door)!.IsBranch);
        bool turnsAside = PlaysWell && side != null && _fighter.LikesSideDoor(Shown<NavigationButtonModel>(side)!);
        return hands.Click(turnsAside ? side : doors.Find(door => door != side) ?? side);
    }
}
