using System.Text.Json.Nodes;
using Engine.Loop;
using Engine.Ui;
using Talvik.Files;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Parties;

namespace Lessons;

/// <summary>Does mischief at a step of a lesson, and then looks whether that lesson and the next can still be finished.</summary>
public sealed class Traps(string content)
{
    private static readonly string[] Keys =
    [
        .. "abcdefghijklmnopqrstuvwxyz0123456789".Select(static key => $"{key}"),
        "tab", "enter", "tab", "tab", "space", "leftArrow", "rightArrow", "upArrow", "downArrow", "backspace", "escape", "escape",
    ];

    /// <summary>The latest save in which a lesson was not done yet, by the lesson's id.</summary>
    private readonly Dictionary<string, string?> _saves = [];
    private int _doneCount;

    /// <summary>The ids of the lessons in their order, each with its number of steps.</summary>
    public List<(string Id, int Steps)> Lessons { get; } = [];

    /// <summary>Plays the lessons as they are meant, up to one of them or all, and keeps the saves on the way.</summary>
    public void Walk(string? last = null, TextWriter? diary = null)
    {
        using var game = Boot(null);
        var pupil = new Pupil(game) { Clicked = what => diary?.WriteLine($"{GameTime.RealSeconds,7:0.0}     {what}") };
        Lessons.AddRange(Curriculum.Of(game).Select(static lesson => (lesson.Id, lesson.StepObjectives.Length)));
        string position = "";
        Curriculum.Learn(game, pupil, last ?? Lessons[^1].Id, () =>
        {
            if (position == pupil.Position) return false;
            diary?.WriteLine($"{GameTime.RealSeconds,7:0.0}  {pupil.Position}");
            position = pupil.Position;
            Remember(game);
            return false;
        });
    }

    /// <returns>False if this mischief cannot be done there. A trap is an exception.</returns>
    public bool Try(string id, int step, Mischief mischief)
    {
        if (mischief == Mischief.Farm) return Farm(id, step);
        using var game = Boot(_saves.GetValueOrDefault(id));
        var pupil = new Pupil(game);
        bool IsThere() => pupil.Lessons.ActiveTutorial?.Id == id && pupil.Lessons.CurrentStep == step;
        Curriculum.Learn(game, pupil, id, () => IsThere() || (pupil.Lessons.ActiveTutorial?.Id == id && pupil.Lessons.CurrentStep > step));
        if (!Commit(mischief, game, pupil, IsThere)) return false;
        int next = Math.Min(Lessons.FindIndex(lesson => lesson.Id == id) + 1, Lessons.Count - 1);
        Curriculum.Learn(game, pupil, Lessons[next].Id);
        if (next == Lessons.Count - 1) pupil.PlayUntil(() => game.Place.Name == "scenes/hub");
        return true;
    }

    /// <returns>False if the lesson is over before the game can be closed there a second time.</returns>
    private bool Farm(string id, int step)
    {
        using var game = Boot(_saves.GetValueOrDefault(id));
        var pupil = new Pupil(game);
        // A lesson that came up before its turn would have the gifts of those in between counted as its own.
        if (Lessons.FindIndex(lesson => lesson.Id == id) is > 0 and var index) Curriculum.Learn(game, pupil, Lessons[index - 1].Id);
        var gifts = new List<IEnumerable<string>>();
        while (gifts.Count < 2 && !pupil.HasLearnt(id))
        {
            var before = ItemsOf(game);
            Curriculum.Learn(game, pupil, id, () =>
            {
                if (pupil.Lessons.ActiveTutorial?.Id == id) return pupil.Lessons.CurrentStep >= step;
                before = ItemsOf(game); // what a run brings on the way is no gift
                return false;
            });
            game.Restart();
            gifts.Add([.. ItemsOf(game).Where(item => item.Value > before.GetValueOrDefault(item.Key)).Select(static item => item.Key)]);
        }
        if (gifts.Count < 2) return false;
        string[] again = [.. gifts[0].Intersect(gifts[1])];
        return again.Length == 0 ? true : throw new InvalidOperationException($"Gives again: {string.Join(", ", again)}");
    }

    private static Dictionary<string, int> ItemsOf(WindowlessGame game) =>
        game.Service<InventoryService>().Items().ToDictionary(static item => item.Key.AssetName, static item => item.Value);

    private static bool Commit(Mischief mischief, WindowlessGame game, Pupil pupil, Func<bool> isThere)
    {
        switch (mischief)
        {
            case Mischief.Restart:
                game.Restart();
                return true;
            case Mischief.Leave or Mischief.Stray:
                for (int i = 0; i < 600 && isThere() && game.Ui.TryFind("lesson-blocker") != null; i++) game.Frame();
                if (!isThere() || game.Place.Name != "scenes/hub") return false;
                if (mischief == Mischief.Leave) Slip(game, "close", "back", "done");
                else Slip(game, pupil.Lessons.CurrentStep % 2 == 0 ? "heroes" : "realms");
                return true;
            case Mischief.LookUp:
                return Slip(game, pupil.Lessons.CurrentStep % 2 == 0 ? "map" : "bag");
            case Mischief.Fall:
                if (game.Service<IPartyService>().LocalPlayerPartyValue is not { } party) return false;
                foreach (var hero in party.Members) hero.Stats.SetHealth(0);
                return true;
            default:
                Fidget(game);
                for (int i = 0; i < 600 && isThere() && pupil.Lessons.FingerPointer == null; i++) game.Frame();
                if (isThere()) Fidget(game);
                return true;
        }
    }

    /// <summary>Clicks what the lesson covers, from the topmost screen down.</summary>
    /// <returns>False if there is nothing of that name.</returns>
    private static bool Slip(WindowlessGame game, params string[] names)
    {
        var controls = game.Ui.Controls().OfType<Button>().Reverse().Where(control => names.Contains(control.Object.Name)).ToList();
        foreach (var control in controls)
            if (control.Runs) control.Click();
        return controls.Count > 0;
    }

    private static void Fidget(WindowlessGame game)
    {
        GameScreen.Size = GameScreen.Size == GameScreen.Design ? new Vector2(1000, 900) : new Vector2(2400, 1000);
        game.Frame();
        for (int i = 0; i < 12 * 7; i++)
        {
            var point = GameScreen.Size * new Vector2((i % 12 + 0.5f) / 12, (i / 12 + 0.5f) / 7);
            if (GameUi.Current.TopHit(point)?.Object.Name != "area") game.Ui.ClickAt(point);
        }
        foreach (string key in Keys) game.Ui.Key($"<Keyboard>/{key}");
        game.For(0.3f);
        if (game.Ui.TryFind("pause/panel/quit")?.Get<Button>() is { IsUsable: true } quit) quit.Click();
    }

    private WindowlessGame Boot(string? save)
    {
        var game = new WindowlessGame(new WindowlessOptions(content) { Seed = 1, Save = save, Lessons = true });
        game.BootUp();
        return game;
    }

    private void Remember(WindowlessGame game)
    {
        LocalFileHandler.FinishWriting(); // or it would depend on the disk which save is kept
        if (!File.Exists(game.SaveFile)) return;
        string save = File.ReadAllText(game.SaveFile);
        var done = JsonNode.Parse(save)?["tutorials"]?["completedTutorials"]?.AsArray().Select(static id => (string?)id).ToList() ?? [];
        // The first save with so many lessons done: later ones would hold what the unfinished lesson has brought.
        if (done.Count == _doneCount) return;
        _doneCount = done.Count;
        foreach (var (id, _) in Lessons.Where(lesson => !done.Contains(lesson.Id))) _saves[id] = save;
    }
}
