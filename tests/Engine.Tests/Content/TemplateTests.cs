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
        var root = _folder
            .With("widgets/row", """{ "Template": { "Label": { "text": "row" } } }""")
            .With("screens/list", """
                { "Template": {
                    "Box": { "size": [300, 200] },
                    "Panel": { "title": "title", "close": "foot/close", "rows": ["foot", "foot:second"], "rowTemplate": "widgets/row" },
                    "/title": { "position": [0, 90, 0], "Label": { "text": "Heroes", "enabled": false } },
                    "/foot": {
                        "Label": { }, "Label:second": { "text": "2" },
                        "/close": { "active": false, "turn": [0, 90, 0], "scale": 2 } } } }
                """)
            .Load().Get<Template>("screens/list").Root;

        var panel = root.Get<Panel>()!;
        Assert.Equal(("list", new Vector2(300, 200)), (root.Name, Assert.IsType<Box>(root.Transform).Size));
        Assert.Equal(("Heroes", false), (panel.Title!.Text, panel.Title.Enabled));
        Assert.Equal(new Vector3(0, 90, 0), panel.Title.Transform.LocalPosition);
        Assert.IsType<Box>(panel.Title.Transform); // as its parent
        Assert.Equal(["", "2"], panel.Rows.Select(row => row.Text));
        Assert.Equal("row", panel.RowTemplate!.Text);
        Assert.Same(root.Find("foot/close"), panel.Close);
        Assert.False(panel.Close!.Active);
        Assert.Equal(90, panel.Close.Transform.LocalEulerAngles.Y, 0.001f);
        Assert.Equal(new Vector3(2), panel.Close.Transform.LocalScale);
    }

    [Fact]
    public void A_child_can_be_built_from_a_template_and_changed_in_parts()
    {
        var root = _folder
            .With("widgets/panel", """{ "Template": { "Panel": { "title": "head/title" }, "/head": { "/title": { "Label": { "text": "?", "size": 20 } }, "/line": { } } } }""")
            .With("screens/two", """
                { "Template": {
                    "/left": { "from": "widgets/panel", "/head/title.Label.text": "Left" },
                    "/right": { "from": "widgets/panel", "position": [5, 0, 0], "/head": { "/title": { "Label": { "text": "Right" } }, "/line": null, "/extra": { } } } } }
                """)
            .Load().Get<Template>("screens/two").Root;

        var (left, right) = (root.Find("left")!.Get<Panel>()!, root.Find("right")!.Get<Panel>()!);
        Assert.Equal(("Left", 20), (left.Title!.Text, left.Title.Size));
        Assert.Equal(("Right", 20), (right.Title!.Text, right.Title.Size));
        Assert.Equal(["title", "line"], root.Find("left/head")!.Children.Select(child => child.Name));
        Assert.Equal(["title", "extra"], root.Find("right/head")!.Children.Select(child => child.Name));
    }

    [Fact]
    public void Mistakes_in_trees_are_told_with_their_lines()
    {
        _folder
            .With("widgets/button", """{ "Template": { "/text": { "Label": { } } } }""")
            .With("screens/bad", """
                { "Template": {
                    "Panel": { "title": "tilte", "onOpen": [ { "target": "title", "method": "Txt", "argument": "" } ] },
                    "postion": [1, 2, 3],
                    "/title": { "Label": { }, "Lable": { } },
                    "/play": { "from": "widgets/button", "/txt.Label.text": "Play" },
                    "/again": { "from": "screens/bad" } } }
                """);

        Assert.Equal("""
            screens/bad.json:2: 'title' needs a Label; there is no 'tilte'; did you mean 'title'?
            screens/bad.json:2: nothing on 'title' has a method 'Txt'; did you mean 'Text'?
            screens/bad.json:3: an object has no 'postion'; did you mean 'position'? Children are written "/postion", behaviours with a capital.
            screens/bad.json:4: there is no behaviour 'Lable'; did you mean 'Label'?
            screens/bad.json:5: there is no child '/txt' to change; did you mean '/text'?
            screens/bad.json:6: this builds on itself, by way of 'screens/bad'
            """, _folder.Problems());
    }

    [Fact]
    public void Copies_of_a_template_call_their_own_parts()
    {
        var template = _folder.With("screen", """
            { "Template": {
                "Panel": { "rowTemplate": { "Label": { "text": "inner" } }, "onOpen": [
                    { "target": "title", "method": "Text", "argument": "opened" },
                    { "target": "note", "method": "Active", "argument": false } ] },
                "/title": { "Label": { } }, "/note": { } } }
            """).Load().Get<Template>("screen").Root.Get<Panel>()!;

        using var game = new GameFixture();
        var copy = template.Copy();
        copy.Open();

        Assert.Equal("opened", copy.Object.Find("title")!.Get<Label>()!.Text);
        Assert.False(copy.Object.Find("note")!.Active);
        Assert.Equal("", template.Object.Find("title")!.Get<Label>()!.Text);
        Assert.Equal("inner", template.RowTemplate!.Text);
    }
}
