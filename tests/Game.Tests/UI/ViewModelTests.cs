/*
 * Checks how view models follow their models, in a pooled list and on a screen fed by an
 * observable, and how the list helpers Allocate and Truncate reuse and drop entries. The pool test
 * goes through real content: Load writes two templates to disk, reads them as a library and
 * returns the root, which the test copies and fills. The screen test builds its object in code and
 * needs one frame before the subscription in OnStarted is in place.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Streams;
using Engine.Tests;
using Engine.Ui;
using R3;
using Talvik.UI;

namespace Game.Tests.UI;

public class ViewModelTests
{
    /// <summary>
    /// Two of the three placed children are notes and the title is not, so three models need
    /// exactly one copy of the child template.
    /// </summary>
    private const string List = """
        { "Template": {
            "NotePool": { "childTemplate": "note", "layout": "list" },
            "/list": { "/title": { }, "/first": { "from": "note" }, "/second": { "from": "note" } } } }
        """;

    [Fact]
    public void A_list_uses_the_children_placed_by_hand_and_copies_more_only_when_it_needs_them()
    {
        using var game = new GameFixture();
        var pool = Load(List).Copy().Get<NotePool>()!;
        var layout = pool.Object.Find("list")!;

        pool.Model = ["a", "b", "c"];
        Assert.Equal(["a", "b", "c"], Shown());
        Assert.Equal(["title", "first", "second", "note"], layout.Children.Select(child => child.Name));
        var second = pool.GetSpawnedChildByIndex(1);

        pool.Model = ["d"];
        Assert.Equal(["d"], Shown());
        pool.Model = [];
        Assert.Empty(Shown());
        pool.Model = ["e", "f"];
        Assert.Equal(["e", "f"], Shown());
        // The pool went from three entries to one, to none and back to two, yet the second is the
        // same object: spare entries are kept. Index 3 gives null because only three were ever
        // made.
        Assert.Same(second, pool.GetSpawnedChildByIndex(1));
        Assert.Null(pool.GetSpawnedChildByIndex(3));
        Assert.Equal(4, layout.Children.Count);

        IEnumerable<string> Shown() => layout.GetAllBelow<Note>().Select(note => note.Model!);
    }

    [Fact]
    public void A_screen_shows_what_its_service_published_before_it_began_and_comes_back_after_it_was_hidden()
    {
        using var game = new GameFixture();
        int clicks = 0;
        var service = new CurrentValue<Question?>(new Question(() => clicks++));
        var screen = new SceneObject("screen", game.Scene).Add<QuestionScreen>();
        screen.Questions = service;
        screen.Object.Add<Button>();
        // The button has to be there before this frame, since OnStarted fetches it once.
        game.Frames(1);
        screen.Object.Get<Button>()!.Click();
        Assert.Equal(1, clicks);

        service.Value = null;
        Assert.False(screen.Object.Active);
        screen.Object.Get<Button>()!.Click();
        Assert.Equal(1, clicks);

        // A question without an action must bear a click too; the test passes if nothing is
        // thrown.
        service.Value = new Question(null);
        Assert.True(screen.Object.Active);
        screen.Object.Get<Button>()!.Click();
    }

    [Fact]
    public void A_pass_over_a_pool_reuses_its_entries_and_drops_the_rest_in_order()
    {
        var pool = new List<string>();
        int cursor = 0;
        Assert.Equal("made", pool.Allocate(ref cursor, () => "made"));
        Assert.Equal(1, cursor);
        cursor = 0;
        // With the cursor back at 0 the stored entry is returned, and the factory's "another" is
        // not used.
        Assert.Equal("made", pool.Allocate(ref cursor, () => "another"));

        var dropped = new List<string>();
        pool.AddRange(["b", "c", "d"]);
        pool.Truncate(2, dropped.Add);
        // The second call finds nothing beyond two entries, so "c" and "d" are reported once.
        pool.Truncate(2, dropped.Add);
        Assert.Equal(["c", "d"], dropped);
        Assert.Equal(["made", "b"], pool);
    }

    private static SceneObject Load(string pool)
    {
        var folder = Directory.CreateTempSubdirectory("content");
        File.WriteAllText(Path.Combine(folder.FullName, "note.json"), """{ "Template": { "Note": { } } }""");
        File.WriteAllText(Path.Combine(folder.FullName, "pool.json"), pool);
        // The assembly is passed so that the names Note and NotePool in the JSON can be matched to
        // the classes below.
        var library = ContentLibrary.Load(folder.FullName, [typeof(Note).Assembly]);
        folder.Delete(recursive: true);
        return library.Get<Template>("pool").Root;
    }

    private sealed record Question(Action? OnClicked);

    private sealed class QuestionScreen : AbstractViewModel<Question>
    {
        public Observable<Question?> Questions = null!;

        protected override void OnStarted()
        {
            OnClick(Object.Get<Button>(), model => model.OnClicked);
            Keep(Questions.Subscribe(model => Model = model));
        }

        protected override void OnModelChanged() => ShowOrHide();
    }
}

/// <summary>
/// Reacts to nothing, because the tests read Model directly.
/// </summary>
internal sealed class Note : AbstractViewModel<string>
{
    protected override void OnModelChanged()
    {
    }
}

internal sealed class NotePool : ViewModelPool<string>;
