/*
 * Checks how UiRect turns a written place into corners, and how it follows its parent afterwards.
 * Most tests build bare rectangles with Screen and Below, without a running game; the last uses a
 * ScreenFixture, since it needs content with a model in it. World coordinates begin at the bottom
 * left and go up, while "top" counts down from the upper edge.
 */
using Engine.Objects;
using Engine.Ui;

namespace Engine.Tests.Ui;

public class UiRectTests
{
    /// <summary>
    /// "left 24 326, top 22 80" spans 24 to 24 + 326 = 350 across, and 720 - 22 = 698 down to 618.
    /// Scaling is done about the pivot: "fill 8" is 1264 by 704 about 640, 360, so half of it spans
    /// 324 to 956; with pivot 0 0 the bottom left corner stays and the rest grows away from it.
    /// </summary>
    [Theory]
    [InlineData("left 24 326, top 22 80", 24, 618, 350, 698)]
    [InlineData("right 24 300, bottom 20 92", 956, 20, 1256, 112)]
    [InlineData("centre 10 100, middle -5 50", 600, 330, 700, 380)]
    [InlineData("fill 24, top 20 64", 24, 636, 1256, 700)]
    [InlineData("fill 24 30, fill 100 20", 24, 20, 1250, 620)]
    [InlineData("fill 8, scale 0.5", 324, 184, 956, 536)]
    [InlineData("between 0 0.5, between 0.5 1 10", 0, 370, 640, 710)]
    [InlineData("left 10 20, top 30 40, pivot 0 0, scale 2", 10, 650, 50, 730)]
    public void A_written_place_has_these_corners_on_a_screen_of_1280_by_720(string text, float left, float bottom, float right, float top)
    {
        var rect = Below(Screen(1280, 720), text);

        Vector3[] expected = [new(left, bottom, 0), new(left, top, 0), new(right, top, 0), new(right, bottom, 0)];
        var corners = rect.GetWorldCorners();
        for (int i = 0; i < 4; i++) Assert.True(Vector3.Distance(expected[i], corners[i]) < 0.01f, $"{i}: {corners[i]}");
    }

    /// <summary>
    /// In turn: no vertical part, the vertical part first, a word for a number, an unknown word,
    /// and nothing at all.
    /// </summary>
    [Theory]
    [InlineData("left 24 326")]
    [InlineData("top 24 326, left 22 80")]
    [InlineData("left 24 x, top 1 1")]
    [InlineData("left 1 1, top 1 1, spin 4")]
    [InlineData("")]
    public void A_place_that_makes_no_sense_is_refused(string text) => Assert.Throws<FormatException>(() => UiRect.FromWritten(text));

    [Fact]
    public void A_rectangle_follows_its_parent_and_its_own_anchors_at_run_time()
    {
        var screen = Screen(1280, 720);
        var panel = Below(screen, "fill 100");
        var close = Below(panel, "right 0 64, top 0 64");
        // The panel ends at 1180, 620, and half of 64 back from there is 1148, 588.
        Assert.Equal(new Vector3(1148, 588, 0), close.Centre);

        screen.SizeDelta = new Vector2(1600, 900);
        Assert.Equal(new Vector3(1468, 768, 0), close.Centre);
        Assert.Equal(new Vector2(1400, 700), panel.Size);

        (close.AnchorMin, close.AnchorMax) = (Vector2.Zero, Vector2.Zero);
        // Both anchors are now the panel's bottom left corner, which is 100, 100 in the world.
        close.AnchoredPosition = Vector2.Zero;
        Assert.Equal(new Vector3(100, 100, 0), close.Centre);

        close.Position = new Vector3(300, 200, 0);
        // Setting the place in the world is turned back into a distance from the anchor: 300 - 100
        // and 200 - 100. The square reaches 32 to each side, so 331 is inside and 333 is not.
        Assert.Equal(new Vector2(200, 100), close.AnchoredPosition);
        Assert.True(close.Contains(new Vector2(331, 231)));
        Assert.False(close.Contains(new Vector2(333, 200)));
    }

    [Fact]
    public void A_model_below_a_screen_stands_in_a_world_of_its_own()
    {
        using var screen = new ScreenFixture("""
            "/view": { "UiRect": "left 40 300, top 10 400", "ModelView": { "light": { "towardsSun": [0, 1, 0] } }, "/stand": { "Transform": { }, "position": [0, 1, 2], "/hero": { "position": [1, 0, 0] } } }
            """, 1920, 1080);
        // Only the places below the view add up, (0, 1, 2) + (1, 0, 0); the view's own 40 and 10
        // do not count.
        Assert.Equal(new Vector3(1, 1, 2), screen.Probe.Find("view/stand/hero").Transform.Position);
    }

    private static UiRect Screen(float width, float height)
    {
        // With the pivot at zero the bottom left corner is the world's origin, on which the
        // expected numbers rest.
        var rect = new UiRect { Pivot = Vector2.Zero, SizeDelta = new Vector2(width, height) };
        _ = new SceneObject("screen", transform: rect);
        return rect;
    }

    private static UiRect Below(UiRect parent, string place)
    {
        var rect = UiRect.FromWritten(place);
        _ = new SceneObject("part", parent.Object, rect);
        return rect;
    }
}
