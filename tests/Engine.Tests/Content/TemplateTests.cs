/*
 * Builds trees of objects from templates in JSON and checks their places, behaviours and
 * references, as well as the messages for wrong trees. In a group, a key with a slash is a child,
 * a capitalised key is a behaviour or the kind of Transform, and other keys are fields of the
 * object itself. Templates can be built on others with "from", nested as children or referred to
 * by name. Most tests load and walk down from Root; the mistakes are read through Problems, and
 * one test loads unchecked so that trees are built on demand.
 */
using Engine.Content;
using Engine.Objects;

namespace Engine.Tests.Content;

public sealed class TemplateTests : IDisposable
{
    private readonly ContentFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void A_tree_is_written_with_its_places_behaviours_and_references()
    {
        // References inside a tree are paths from the object that holds the behaviour. "foot"
        // finds the Caption on that child, and "foot:second" the one written as "Caption:second".
        // "widgets/row" is no path in this tree but the name of another template.
        var root = _folder
            .With("widgets/row", """{ "Template": { "Caption": { "text": "row" } } }""")
            .With("screens/list", """
                { "Template": {
                    "Crate": { "size": [300, 200] },
                    "Board": { "title": "title", "close": "foot/close", "rows": ["foot", "foot:second"], "rowTemplate": "widgets/row" },
                    "/title": { "position": [0, 90, 0], "Caption": { "text": "Heroes", "enabled": false } },
                    "/foot": {
                        "Crate": "square", "Caption": { }, "Caption:second": { "text": "2" },
                        "/close": { "active": false, "turn": [0, 90, 0], "scale": 2 } } } }
                """)
            .Load().Get<Template>("screens/list").Root;

        var panel = root.Get<Board>()!;
        // The root takes the last part of the asset's name, so "screens/list" gives "list".
        Assert.Equal(("list", new Vector2(300, 200)), (root.Name, Assert.IsType<Crate>(root.Transform).Size));
        Assert.Equal(("Heroes", false), (panel.Title!.Text, panel.Title.Enabled));
        Assert.Equal(new Vector3(0, 90, 0), panel.Title.Transform.LocalPosition);
        Assert.IsType<Crate>(panel.Title.Transform); // as its parent
        Assert.Equal(Vector2.One, Assert.IsType<Crate>(root.Find("foot")!.Transform).Size);
        // The first row has the empty default text and the second has "2", which shows that the
        // suffix picked the right one of two Captions on the same object.
        Assert.Equal(["", "2"], panel.Rows.Select(row => row.Text));
        Assert.Equal("row", panel.RowTemplate!.Text);
        Assert.Same(root.Find("foot/close"), panel.Close);
        Assert.False(panel.Close!.Active);
        Assert.Equal(90, panel.Close.Transform.LocalEulerAngles.Y, 0.001f);
        Assert.Equal(new Vector3(2), panel.Close.Transform.LocalScale);
    }

    /// <summary>
    /// Runs once for each spelling of the same change, a nested group and a dotted path. Neither
    /// names a "Template", and both must keep the child that comes from row.
    /// </summary>
    [Theory]
    [InlineData("""{ "from": "row", "Caption": { "text": "changed" } }""")]
    [InlineData("""{ "from": "row", "Caption.text": "changed" }""")]
    public void A_template_may_change_nothing_but_one_behaviour_of_another(string written)
    {
        var row = _folder
            .With("row", """{ "Template": { "Caption": { "text": "row" }, "/inner": { } } }""")
            .With("other", written)
            .Load().Get<Template>("other").Root;
        Assert.Equal("changed", row.Get<Caption>()!.Text);
        Assert.NotNull(row.Find("inner"));
    }

    [Fact]
    public void A_child_can_be_built_from_a_template_and_changed_in_parts()
    {
        // The left child changes one text by a path; the right one uses nested groups, which are
        // merged with the template. There null removes "/line", and the unknown "/extra" is added
        // after the children that remain.
        var root = _folder
            .With("widgets/panel", """{ "Template": { "Board": { "title": "head/title" }, "/head": { "/title": { "Caption": { "text": "?", "size": 20 } }, "/line": { } } } }""")
            .With("screens/two", """
                { "Template": {
                    "/left": { "from": "widgets/panel", "/head/title.Caption.text": "Left" },
                    "/right": { "from": "widgets/panel", "position": [5, 0, 0], "/head": { "/title": { "Caption": { "text": "Right" } }, "/line": null, "/extra": { } } } } }
                """)
            .Load().Get<Template>("screens/two").Root;

        var (left, right) = (root.Find("left")!.Get<Board>()!, root.Find("right")!.Get<Board>()!);
        // Size 20 is written only in the panel template, so it shows that changing the text leaves
        // the other fields as they were.
        Assert.Equal(("Left", 20), (left.Title!.Text, left.Title.Size));
        Assert.Equal(("Right", 20), (right.Title!.Text, right.Title.Size));
        // The left head still has its line, so what the right one removes or adds stays out of the
        // template they share.
        Assert.Equal(["title", "line"], root.Find("left/head")!.Children.Select(child => child.Name));
        Assert.Equal(["title", "extra"], root.Find("right/head")!.Children.Select(child => child.Name));
    }

    [Fact]
    public void Mistakes_in_trees_are_told_with_their_lines()
    {
        _folder
            .With("widgets/button", """{ "Template": { "/text": { "Caption": { } } } }""")
            .With("screens/bad", """
                { "Template": {
                    "Board": { "title": "tilte", "onOpen": [ { "target": "title", "method": "Txt", "argument": "" } ] },
                    "postion": [1, 2, 3],
                    "/title": { "Caption": { }, "Captoin": { } },
                    "/play": { "from": "widgets/button", "/txt.Caption.text": "Play" },
                    "/again": { "from": "screens/bad" } } }
                """);

        // A path to change ("/txt.Caption.text") has to exist, while a plain child key would
        // create a new object. "Txt" brings up "Text", a property of Caption, because a written
        // call can set properties too. The last message shows that a template cannot hold itself
        // as a child.
        Assert.Equal("""
            screens/bad.json:2: 'title' needs a Caption; there is no 'tilte'; did you mean 'title'?
            screens/bad.json:2: nothing on 'title' has a method 'Txt'; did you mean 'Text'?
            screens/bad.json:3: an object has no 'postion'; did you mean 'position'? Children are written "/postion", behaviours with a capital.
            screens/bad.json:4: there is no Behaviour of the kind 'Captoin'; did you mean 'Caption'?
            screens/bad.json:5: there is no '/txt' to change; did you mean '/text'?
            screens/bad.json:6: this builds on itself, by way of 'screens/bad'
            """, _folder.Problems());
    }

    [Fact]
    public void Trees_that_were_checked_before_wait_and_are_whole_for_everybody_who_asks()
    {
        const int Rows = 50;
        _folder.With("wrong", """{ "Template": { "Bord": { } } }""").With("other", """{ "from": "row-0" }""");
        for (int i = 0; i < Rows; i++)
        {
            // Each row names the next as its template and the last names row-0 again: 49 + 1 = 50,
            // and 50 % 50 = 0. The trees therefore form a ring, and no order of building has every
            // neighbour finished first.
            _folder.With($"row-{i}", $$"""
                { "Template": { "Board": { "title": "title", "rowTemplate": "row-{{(i + 1) % Rows}}" }, "/title": { "Caption": { "text": "{{i}}" } }, "Caption": { "text": "row {{i}}" } } }
                """);
        }
        // Loads without looking for mistakes, so "wrong" does not stop the others; its mistake
        // comes out as an exception at the end, when that tree is asked for.
        var library = _folder.LoadUnchecked();

        // Several threads ask at once for rows that lean on each other. None may see a tree that
        // is half built, with a title or row template still missing, and none may wait forever on
        // another.
        Parallel.For(0, Rows, i =>
        {
            var row = library.Get<Template>($"row-{i}").Root;
            Assert.Equal(($"row {i}", $"{i}"), (row.Get<Caption>()!.Text, row.Get<Board>()!.Title!.Text));
            Assert.Equal($"row {(i + 1) % Rows}", row.Get<Board>()!.RowTemplate!.Text);
        });
        Assert.Equal("row 0", library.Get<Template>("other").Root.Get<Caption>()!.Text);
        Assert.Contains("'Bord'", Assert.Throws<ContentException>(() => library.Get<Template>("wrong").Root).Problems.Single().ToString());
    }

    [Fact]
    public void Copies_of_a_template_call_their_own_parts()
    {
        // The calls name their targets by path within this tree. "Text" and "Active" are
        // properties set with the argument. The row template is written in place instead of by
        // name.
        var template = _folder.With("screen", """
            { "Template": {
                "Board": { "rowTemplate": { "Caption": { "text": "inner" } }, "onOpen": [
                    { "target": "title", "method": "Text", "argument": "opened" },
                    { "target": "note", "method": "Active", "argument": false } ] },
                "/title": { "Caption": { } }, "/note": { } } }
            """).Load().Get<Template>("screen").Root.Get<Board>()!;

        using var game = new GameFixture();
        var copy = template.Copy();
        copy.Open();

        // The copy's title has changed and the template's is still empty, so the calls were turned
        // to the copy's own children when it was made.
        Assert.Equal("opened", copy.Object.Find("title")!.Get<Caption>()!.Text);
        Assert.False(copy.Object.Find("note")!.Active);
        Assert.Equal("", template.Object.Find("title")!.Get<Caption>()!.Text);
        Assert.Equal("inner", template.RowTemplate!.Text);
    }
}
