/*
 * Checks where the layout puts things by comparing world rectangles with sums done by hand. Sizes
 * in the descriptions are units of a 1280 by 720 design, which the window scales, and world
 * positions count from the bottom left. Rows, columns and grids place their children and may take
 * their own size from them. After a change the new places are there once a frame has run or LayOut
 * was called.
 */
using Engine.Ui;

namespace Engine.Tests.Ui;

public class LayoutTests
{
    /// <summary>
    /// The scale is the smaller of width / 1280 and height / 720. 1920 by 1200 gives 1.5 rather
    /// than 1.67, 2560 by 1080 gives 1.5 rather than 2, and the room left over goes between the
    /// groups.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 1)]
    [InlineData(1920, 1200, 1.5f)]
    [InlineData(2560, 1080, 1.5f)]
    public void Groups_keep_to_their_sides_at_any_window_size(float width, float height, float scale)
    {
        using var screen = new ScreenFixture("""
            "/plate": { "UiRect": "left 24 326, top 22 80" },
            "/play": { "UiRect": "right 24 300, bottom 20 92" },
            "/title": { "UiRect": "centre 0 400, top 20 64" }
            """, width, height);

        Assert.Equal(new Vector3(24, height / scale - 22, 0) * scale, screen.Rect("plate").GetWorldCorners()[1]);
        Assert.Equal(new Vector3(width - 24 * scale, 20 * scale, 0), screen.Rect("play").GetWorldCorners()[3]);
        Assert.Equal(width / 2, screen.Rect("title").Centre.X, 0.01f);
    }

    [Fact]
    public void A_row_leaves_no_gap_for_hidden_children_and_its_panel_follows()
    {
        using var screen = new ScreenFixture("""
            "/panel": { "UiRect": "left 0, top 0", "Row": { "gap": 10, "padding": "20 5" },
                "/a": { "UiRect": "left 0 100, top 0 40" }, "/b": { "UiRect": "left 0 50, top 0 60" }, "/c": { "UiRect": "left 0 30, top 0 20" } }
            """);
        // Width is 100 + 50 + 30, two gaps of 10 and twice the padding of 20, which makes 240.
        // Height is the tallest child, 60, and twice 5.
        Assert.Equal(new Vector2(240, 70), screen.Rect("panel").Size);

        screen.Probe.Find("b").Active = false;
        GameUi.Current.LayOut();
        // Without "b" one gap goes too: 100 + 30 + 10 + 40 = 180, and "a" is now the tallest with
        // 40. "c" begins at 130 and is centred in the height, 25 below the top.
        Assert.Equal(new Vector2(180, 50), screen.Rect("panel").Size);
        Assert.Equal(new Vector3(145, 695, 0), screen.Rect("c").Centre);
    }

    [Fact]
    public void Who_fills_its_parent_takes_the_room_that_a_column_leaves_and_texts_wrap_in_it()
    {
        using var screen = new ScreenFixture("""
            "/page": { "UiRect": "left 0 200, top 0 300", "Column": { "stretch": true },
                "/head": { "UiRect": "left 0 10, top 0 60" },
                "/text": { "Label": { "text": "Snails are faster than they look, if you look away for long enough." } },
                "/rest": { "UiRect": "fill" } }
            """);
        var (text, rest) = (screen.Rect("text"), screen.Rect("rest"));
        Assert.Equal(200, text.Width);
        Assert.InRange(text.Height, 80, 160);
        // The page is 300 high and the head takes 60, so text and rest share 240.
        Assert.Equal(240 - text.Height, rest.Height, 0.01f);

        screen.Get<Label>("text").Text = "Snails.";
        screen.Frames(1);
        Assert.Equal(240 - text.Height, rest.Height, 0.01f);
        Assert.True(text.Height < 30);
    }

    [Fact]
    public void Motion_on_top_of_a_layout_is_left_alone_until_something_really_moves()
    {
        using var screen = new ScreenFixture("""
            "/row": { "UiRect": "left 0 500, top 0 100", "Row": { }, "/a": { "UiRect": "left 0 100, top 0 40" }, "/b": { "UiRect": "left 0 100, top 0 40" } }
            """);
        var b = screen.Rect("b");
        // The row places "b" at a centre of 150. The offset of 6 must survive frames in which no
        // layout is due, and is lost once hiding "a" makes the row place "b" anew at 50.
        b.AnchoredPosition += new Vector2(6, 0);
        screen.Frames(2);
        Assert.Equal(156, b.Centre.X);

        screen.Probe.Find("a").Active = false;
        screen.Frames(1);
        Assert.Equal(50, b.Centre.X);
    }

    [Fact]
    public void A_grid_fills_its_width_row_by_row()
    {
        using var screen = new ScreenFixture("""
            "/grid": { "UiRect": "left 0 330, top 0", "Grid": { "cell": [100, 50], "gap": [10, 5] },
                "/a": { }, "/b": { }, "/c": { }, "/d": { } }
            """);
        // Three cells and two gaps need 320 of the 330, a fourth would need 430. So "d" opens a
        // second row: the height is 50 + 5 + 50, and its centre lies 55 + 25 = 80 below the top.
        Assert.Equal(105, screen.Rect("grid").Height);
        Assert.Equal(new Vector3(50, 720 - 80, 0), screen.Rect("d").Centre);
    }
}
