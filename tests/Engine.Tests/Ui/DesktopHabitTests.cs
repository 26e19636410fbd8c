/*
 * Checks habits that players bring from the desktop, such as Escape, double clicks, the wheel and
 * clicks through decorations, along with some properties of what is painted. The input tests go
 * through screen.Probe, or feed GameInput directly where a press must count as quick. The painting
 * tests take the triangles from Drawn and judge their positions, since no picture is rendered.
 * Screens shown on a named layer are stacked by that layer, not by the order of the Show calls.
 */
using Engine.Input;
using Engine.Painting;
using Engine.Rendering;
using Engine.Ui;
using R3;

namespace Engine.Tests.Ui;

public class DesktopHabitTests
{
    private const string Escape = "<Keyboard>/escape";
    /// <summary>
    /// Makes any object a button that Escape clicks. The tests paste it into several objects so
    /// that they compete for the same key.
    /// </summary>
    private const string Back = """ "Image": { "sprite": "button" }, "Button": { }, "Shortcut": { "controlPath": "<Keyboard>/escape" } """;

    [Fact]
    public void Escape_clicks_the_topmost_button_that_the_pointer_could_click()
    {
        using var screen = new ScreenFixture($$""" "/back": { "UiRect": "left 0 60, top 0 60", {{Back}} } """);
        var popup = screen.Show("popup", $$""" "CanvasGroup": { }, "/close": { "UiRect": "left 100 60, top 0 60", {{Back}} } """, "Pause");
        screen.Show("hud", $$""" "/settings": { "UiRect": "left 200 60, top 0 60", {{Back}} } """, "Hud");
        screen.Frames(1);
        var clicked = new List<string>();
        foreach (string name in (string[])["back", "close", "settings"]) screen.Get<Button>(name).Clicked.Subscribe(_ => clicked.Add(name));

        // Three presses, two clicks. The first goes to "close" on the highest layer that has a
        // button. The second skips it, as its group no longer blocks the pointer, and finds
        // "back", which lies above "settings" although that was shown later. The third meets the
        // blocker over everything and clicks nothing.
        screen.Probe.Key(Escape);
        popup.Get<CanvasGroup>()!.BlocksPointer = false; // it fades away
        screen.Probe.Key(Escape);
        screen.Show("blocker", """ "Image": { } """, "Blocker");
        screen.Frames(1);
        screen.Probe.Key(Escape);

        Assert.Equal(["close", "back"], clicked);
    }

    [Fact]
    public void A_double_click_clicks_once_and_does_not_reach_the_world_behind_what_it_closed()
    {
        using var screen = new ScreenFixture(
            """ "/buy": { "UiRect": "left 0 60, top 0 60", "Image": { "sprite": "button" }, "Button": { } } """);
        var button = screen.Get<Button>("buy");
        int clicks = 0;
        button.Clicked.Subscribe(_ => clicks++);
        screen.Probe.DoubleClick("buy");
        Assert.Equal(1, clicks);

        screen.Probe.Click("buy");
        button.Object.Active = false;
        // The second half of a double click whose first half closed the button. Nothing lies under
        // the pointer any more, yet the press must not count as pressed for the game behind.
        GameInput.Current.Feed.Press(ControlPaths.PointerButton, isQuick: true);
        screen.Frames(1);
        Assert.False(GameInput.Current.IsPressed(ControlPaths.PointerButton));
    }

    /// <summary>
    /// Five clicks on one spot, all but the first of them quick. Without repeats the second is
    /// lost, so clicks 1, 3 and 4 raise to 3; with repeats clicks 1 to 4 raise to 4. In both cases
    /// "close" appears on click 4, and the fifth must not hit it even though it accepts repeats
    /// itself.
    /// </summary>
    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 4)]
    public void A_quick_row_of_clicks_loses_at_most_the_second_and_never_hits_what_comes_up_meanwhile(bool repeats, int expected)
    {
        using var screen = new ScreenFixture($$"""
            "/raise": { "UiRect": "left 0 60, top 0 60", "Image": { }, "Button": { "repeats": {{(repeats ? "true" : "false")}} } },
            "/close": { "UiRect": "left 0 60, top 0 60", "Image": { }, "Button": { "repeats": true } }
            """);
        var (raise, close) = (screen.Get<Button>("raise"), screen.Probe.Find("close"));
        close.Active = false;
        int raised = 0, closed = 0;
        // "close" lies over "raise" and becomes active exactly when the expected count is reached,
        // so a further click could only land on it.
        raise.Clicked.Subscribe(_ => close.Active = ++raised == expected);
        close.Get<Button>()!.Clicked.Subscribe(_ => closed++);
        screen.Probe.Click("raise");
        for (int click = 2; click <= 5; click++)
        {
            GameInput.Current.Feed.Press(ControlPaths.PointerButton, isQuick: true);
            screen.Frames(1);
            screen.Probe.Release();
        }
        Assert.Equal((expected, 0), (raised, closed));
    }

    [Theory]
    [InlineData("props/confetti", false)]
    [InlineData("tape-gold", false)]
    [InlineData("panel", true)]
    public void Decorations_let_the_pointer_through_and_panels_do_not(string sprite, bool covers)
    {
        using var screen = new ScreenFixture(
            $$""" "/over": { "UiRect": "fill 100", "Image": { "sprite": "{{sprite}}", "colour": "ink 40%" } } """);
        Assert.Equal(covers, GameUi.Current.TopHit(new Vector2(640, 360)) != null);
    }

    [Fact]
    public void A_sideways_list_starts_where_it_was_authored_and_its_bar_follows_the_wheel()
    {
        using var screen = new ScreenFixture("""
            "/list": { "UiRect": "left 0 400, top 0 100", "Image": { },
                "ScrollView": { "content": "row", "horizontal": true, "vertical": false },
                "/row": { "UiRect": "left -150, fill", "Row": { }, "/a": { "UiRect": "left 0 1200, fill" } } }
            """);
        screen.Frames(2);
        Assert.Equal(-150, screen.Rect("row").GetWorldCorners()[0].X);
        // The list and its row draw nothing of their own here, so the leftmost corner belongs to
        // the scroll bar.
        float barBefore = Drawn().Min(corner => corner.Position.X);

        // Two notches move the row by 180, from -150 to -330. That is 15% of its 1200, or 60 on a
        // bar track as wide as the view, so a shift of more than 40 shows that the bar followed.
        screen.Probe.Scroll("list", -2);
        screen.Frames(60);
        Assert.Equal(-330, screen.Rect("row").GetWorldCorners()[0].X, 0.1f);
        Assert.True(Drawn().Min(corner => corner.Position.X) > barBefore + 40);
    }

    [Fact]
    public void A_text_that_is_too_long_shrinks_into_its_rectangle()
    {
        using var screen = new ScreenFixture(
            """ "/name": { "UiRect": "left 0 200, bottom 100 34", "Label": { "text": "Marching Band Ghost", "style": "heading" } } """);
        Assert.All(Drawn(), corner => Assert.True(corner.Position is { X: <= 204, Y: >= 100 and <= 134 }));
    }

    [Fact]
    public void An_inverse_masked_image_leaves_a_hole_where_its_mask_is()
    {
        using var screen = new ScreenFixture("""
            "/hole": { "UiRect": "left 100 200, bottom 100 100", "Mask": { },
                "/veil": { "UiRect": "fill -50", "InverseMaskedImage": { "sprite": "plain" } } }
            """);
        // Sums the areas of the drawn triangles, each half the length of the cross product of two
        // edges. The veil is 50 larger than the hole on each side, 300 by 200, and the hole of 200
        // by 100 must be missing from it: 60000 - 20000 = 40000.
        float area = Drawn().Chunk(3)
            .Sum(at => MathF.Abs(Vector3.Cross(new(at[1].Position - at[0].Position, 0), new(at[2].Position - at[0].Position, 0)).Z) / 2);
        Assert.Equal(300 * 200 - 200 * 100, area, 1f);
    }

    [Fact]
    public void Tall_pictures_do_not_scatter_small_ones_over_several_pages()
    {
        var surfaces = new Engine.Painting.Surfaces.SurfacePainter(new Atlas(), new());
        var style = new Engine.Painting.Surfaces.SurfaceStyle { Face = Rgba.White };
        var (tall, small) = (new QuadList(), new QuadList());
        // Tall pictures of 240 to 900 take turns with small ones of 10 to 142. If a tall one that
        // needs a new page drew the following small ones along, these would end up on several
        // pages.
        for (int i = 0; i < 12; i++)
        {
            surfaces.Get(style, 20, 240 + 60 * i, 1).Write(tall, 0, 0, 20);
            surfaces.Get(style, 20, 10 + 12 * i, 1).Write(small, 0, 0, 20);
        }
        Assert.Single(small.Span.ToArray().DistinctBy(quad => quad.Page));
    }

    /// <summary>
    /// Draws the interface as it stands, without running a frame, so callers that changed something
    /// must run Frames first. The corners are copied out of a fresh list, three to a triangle.
    /// </summary>
    private static DrawCorner[] Drawn()
    {
        var list = new DrawList();
        GameUi.Current.Draw(list);
        return list.Corners.ToArray();
    }
}
