/*
 * Plays the part of a user on sliders, lists, text fields, dropdowns, toggles and buttons. Each
 * test describes a small screen as text, lets ScreenFixture build it, acts through screen.Probe
 * and then checks values, events and rectangles. UiRect counts from the sides it names, whereas
 * world positions count from the bottom left of a screen 720 high, so "top 100" lies at y 620.
 * Motion that takes time needs Frames before its result is checked.
 */
using Engine.Input;
using Engine.Ui;
using R3;

namespace Engine.Tests.Ui;

public class ControlTests
{
    [Fact]
    public void A_slider_follows_the_pointer_and_can_be_set_silently()
    {
        using var screen = new ScreenFixture("""
            "/volume": { "UiRect": "left 100 200, top 100 40", "Image": { }, "Slider": { "max": 10, "wholeNumbers": true, "filling": "line/filling", "knob": "line/knob" },
                "/line": { "UiRect": "fill", "/filling": { "UiRect": "fill" }, "/knob": { "UiRect": "centre 0 20, middle 0 20" } } }
            """);
        var slider = screen.Get<Slider>("volume");
        var heard = new List<float>();
        slider.Changed.Subscribe(heard.Add);

        // Values are held to the range, so 20 becomes the maximum of 10, and the silent setter
        // raises no Changed.
        slider.SetSilently(20);
        Assert.Equal(10, slider.Value);
        Assert.Empty(heard);

        // The slider spans x 100 to 300 and the drag starts at its middle. The press at 200 gives
        // 5, the first frame at 170 gives 3.5, rounded to 4, and the second at 140 gives 2. Knob
        // and filling then stand at 2/10 of 200, which is 40 from the left edge.
        screen.Probe.Drag("volume", new Vector2(-60, 0), frames: 2);
        Assert.Equal([5, 4, 2], heard);
        Assert.Equal(140, screen.Rect("knob").Centre.X, 0.01f);
        Assert.Equal(40, screen.Rect("filling").Width, 0.01f);
    }

    [Fact]
    public void A_list_is_dragged_and_scrolled_up_to_its_ends_without_clicking_its_rows()
    {
        using var screen = new ScreenFixture("""
            "/list": { "UiRect": "left 100 200, top 100 320", "Image": { }, "Mask": { }, "ScrollView": { "content": "rows" },
                "/rows": { "UiRect": "fill, top 0", "Column": { "stretch": true, "gap": 10 },
                    "/a": { "UiRect": "left 0 10, top 0 200", "Image": { }, "Button": { } },
                    "/b": { "UiRect": "left 0 10, top 0 200", "Image": { }, "Button": { }, "/name": { "Label": { "text": "Second" } } },
                    "/c": { "UiRect": "left 0 10, top 0 200", "Image": { }, "/name": { "Label": { "text": "Third" } } } } }
            """);
        int clicks = 0;
        screen.Get<Button>("a").Clicked.Subscribe(_ => clicks++);
        // Three rows of 200 with two gaps of 10 make 620, in a view of 320 that reaches from y 620
        // down to 300. The third row starts at 200, below the mask, so the probe must not report
        // its text.
        Assert.Equal(["Second"], screen.Probe.Texts().Take(1));
        Assert.DoesNotContain("Third", screen.Probe.Texts());

        // The pointer goes down by 200, but the content already rests at its upper end. Its top
        // edge therefore stays at 620, the top of the view, and the press has turned into a drag
        // that must not click.
        screen.Probe.Press("a");
        screen.Probe.MoveTo(new Vector2(200, 320));
        Assert.True(screen.Get<ScrollView>("list").Dragging);
        screen.Probe.Release();
        Assert.Equal(0, clicks);
        Assert.Equal(620, screen.Rect("rows").GetWorldCorners()[1].Y, 0.01f);

        // Far more than the content has left to scroll, so it must stop with its lower edge on
        // that of the view, at 300. The 60 frames give the movement time to settle.
        screen.Probe.Scroll("list", -100);
        screen.Frames(60);
        Assert.Equal(300, screen.Rect("rows").GetWorldCorners()[0].Y, 0.01f);
        Assert.Contains("Third", screen.Probe.Texts());

        // Row "a" is the first one, so showing it brings the content back to its upper end,
        // without any frames in between because of instant.
        screen.Get<ScrollView>("list").Show(screen.Rect("a"), instant: true);
        Assert.Equal(620, screen.Rect("rows").GetWorldCorners()[1].Y, 0.01f);
    }

    /// <summary>
    /// The view spans x 100 to 400. A row of 120 is centred in it and starts at 250 - 60 = 190; a
    /// row of 400 is wider than the view and has to start at its left edge, 100.
    /// </summary>
    [Theory]
    [InlineData("left 0 120, fill", 190)]
    [InlineData("left 0 400, fill", 100)]
    public void A_short_row_may_stand_in_the_middle_of_its_view_and_a_long_one_never_leaves_a_gap(string row, float left)
    {
        using var screen = new ScreenFixture($$"""
            "/list": { "UiRect": "left 100 300, top 100 100", "Image": { },
                "ScrollView": { "content": "row", "horizontal": true, "vertical": false, "centresShortRow": true },
                "/row": { "UiRect": "{{row}}" } }
            """);
        screen.Frames(3);
        Assert.Equal(left, screen.Rect("row").GetWorldCorners()[0].X, 0.01f);
    }

    [Fact]
    public void Writing_a_name_presses_no_other_keys()
    {
        using var screen = new ScreenFixture("""
            "/name": { "UiRect": "left 100 200, top 100 40", "Image": { }, "TextInput": { "label": "text", "placeholder": "hint", "longest": 4 },
                "/text": { "Label": { } }, "/hint": { "Label": { "text": "Your name" } } }
            """);
        var input = screen.Get<TextInput>("name");
        var heard = new List<string>();
        input.Changed.Subscribe(heard.Add);
        var cast = new InputAction("Ability", "<Keyboard>/i") { Enabled = true };
        int casts = 0;
        cast.Started.Subscribe(_ => casts++);
        Assert.Equal("Your name", screen.Probe.Read("name"));

        screen.Probe.Click("name");
        // With the field in focus this key must not start the action bound to it. It writes no
        // letter either, since text arrives through Type.
        screen.Probe.Key("<Keyboard>/i");
        // The field takes four characters, so "e" and "l" are dropped without a Changed. Left then
        // puts the caret before the last "m" and Backspace removes the one in front of it, which
        // leaves "Pim".
        screen.Probe.Type("Pimmel");
        screen.Probe.Key(ControlPaths.Left);
        screen.Probe.Key(ControlPaths.Backspace);
        screen.Probe.Key(ControlPaths.Escape);
        Assert.Equal("Pim", screen.Probe.Read("name"));
        Assert.Equal(["P", "Pi", "Pim", "Pimm", "Pim"], heard);
        Assert.Equal(0, casts);

        // Escape has ended the writing, so the same key reaches the action again.
        screen.Probe.Key("<Keyboard>/i");
        // A silent text is cut to the longest length as well, while the count of changes stays at
        // 5.
        input.SetSilently("Bruna the Brave");
        Assert.Equal(("Brun", 5, 1), (input.Text, heard.Count, casts));
    }

    [Fact]
    public void A_dropdown_opens_over_everything_and_picking_the_same_again_counts()
    {
        using var screen = new ScreenFixture("""
            "/sort": { "UiRect": "left 100 200, bottom 20 40", "Image": { }, "Dropdown": { "options": ["Power", "Name"], "caption": "text", "list": "list" },
                "/text": { "Label": { } },
                "/list": { "active": false, "UiRect": "left 0 10, top 0", "Image": { }, "Column": { "stretch": true }, "DropdownList": { "item": "item" },
                    "/item": { "UiRect": "left 0 10, top 0 10", "Image": { }, "Button": { }, "/text": { "Label": { } } } } },
            "/above": { "UiRect": "left 0 400, bottom 60 200", "Image": { } }
            """);
        var sort = screen.Get<Dropdown>("sort");
        var heard = new List<int>();
        sort.Changed.Subscribe(heard.Add);

        screen.Probe.Click("sort");
        screen.Frames(1);
        // The field reaches from y 20 to 60 near the bottom of the screen, so the list has to open
        // upwards. It lands where "above" lies, a later sibling that would cover the rows if the
        // open list were not put on top of everything.
        Assert.Equal(164, screen.Rect("sort list/list").GetWorldCorners()[1].Y, 0.01f);
        screen.Probe.Click("sort list/list/Name");
        Assert.False(sort.IsOpen);
        // "Name" is already chosen here. Picking it again must still raise Changed, hence index 1
        // twice.
        screen.Probe.Click("sort");
        screen.Probe.Click("sort list/list/Name");
        Assert.Equal([1, 1], heard);
        Assert.Equal("Name", screen.Probe.Read("sort"));
    }

    [Fact]
    public void Controls_can_be_reached_and_used_by_keyboard()
    {
        using var screen = new ScreenFixture("""
            "/sound": { "UiRect": "left 0 100, top 0 50", "Image": { }, "Toggle": { "whenOn": "on", "whenOff": "off" }, "/on": { "Label": { "text": "yes" } }, "/off": { "Label": { "text": "no" } } },
            "/covered": { "UiRect": "left 200 100, top 0 50", "Image": { }, "Button": { } },
            "/close": { "UiRect": "left 400 100, top 0 50", "Image": { }, "Button": { } },
            "/cover": { "UiRect": "left 200 100, top 0 50", "Image": { } }
            """);
        int closed = 0;
        screen.Get<Button>("close").Clicked.Subscribe(_ => closed++);
        Assert.Equal("no", screen.Probe.Read("sound"));

        screen.Probe.Key(ControlPaths.Tab);
        screen.Probe.Key(ControlPaths.Space);
        Assert.Equal("yes", screen.Probe.Read("sound"));
        // Tab goes from "sound" straight to "close", because "covered" lies under "cover" and the
        // pointer could not reach it either.
        screen.Probe.Key(ControlPaths.Tab);
        screen.Probe.Key(ControlPaths.Enter);
        Assert.Equal(1, closed);
        // The cover moves from x 200 to 400, right over the focused button. Enter must check anew
        // whether the button can be reached, not trust the focus it got earlier.
        screen.Get<Image>("cover").Rect.AnchoredPosition += new Vector2(200, 0); // as a popup that has just opened
        screen.Probe.Key(ControlPaths.Enter);
        Assert.Equal(1, closed);
    }
}
