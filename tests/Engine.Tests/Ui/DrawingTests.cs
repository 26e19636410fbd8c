/*
 * Judges the interface by the corners and batches that it hands to the renderer: what is drawn,
 * what is left out, where it lies and which colour it has. Each test builds a screen and calls
 * Frame, which refills the shared _list, so the list describes the latest frame and an earlier one
 * must be copied to be compared. A plain image is one quad of six corners, which is what the
 * counts rest on. Tests that set a new PaintBox get their art from worker threads and repeat Frame
 * until it has arrived.
 */
using Engine.Painting;
using Engine.Rendering;
using Engine.Ui;
using Engine.Values;

namespace Engine.Tests.Ui;

public class DrawingTests
{
    /// <summary>
    /// Reused for every frame of a test, so that its buffers have grown by the time allocations are
    /// measured. xUnit makes a new instance of the class per test, so nothing carries over.
    /// </summary>
    private readonly DrawList _list = new();

    [Fact]
    public void A_frame_in_which_nothing_happens_allocates_nothing()
    {
        string items = string.Join(",", Enumerable.Range(0, 50).Select(i => $$"""
            "/item{{i}}": { "Image": { "sprite": "button" }, "Button": { }, "Row": { "gap": 4 }, "/icon": { "UiRect": "left 0 30, top 0 30", "Image": { "sprite": "bolt line" } },
                "/bar": { "UiRect": "left 0 50, top 0 20", "Image": { "sprite": "bar-good", "fill": 0.5 } }, "/text": { "Label": { "text": "Slam {{i}}", "style": "number" } } }
            """));
        using var screen = new ScreenFixture(""" "/all": { "UiRect": "fill 10", "Grid": { "cell": [150, 60] },""" + items + "}");
        // Warms up before the measurement, so that layout, painted pictures and buffers are in
        // place and the next ten frames can be held to zero bytes.
        for (int i = 0; i < 5; i++) Frame(screen);

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 10; i++) Frame(screen);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        // Guards against passing because nothing was drawn: 1000 corners are 20 for each of the 50
        // items. The single batch means that pictures and letters are drawn together in one go.
        Assert.InRange(_list.Corners.Length, 1000, 10000);
        Assert.Equal(1, _list.Batches.Length);
    }

    [Fact]
    public void A_canvas_inside_another_or_below_a_turned_thing_covers_the_screen_and_is_drawn_once()
    {
        const string Sheet = """{ "UiRect": "fill", "Canvas": { }, "Image": { "sprite": "plain", "colour": "ink 50%" } }""";
        using var screen = new ScreenFixture($$"""
            "/inner": {{Sheet}}, "/thing": { "Transform": { }, "position": [3, 0, 2], "turn": [0, 60, 0], "/sign": {{Sheet}} }
            """, width: 1920, height: 1080);
        Frame(screen);

        // Bottom left, top left, top right, bottom right of the whole window. The position and
        // turn of "thing" must not carry over to the canvas below it.
        foreach (string sheet in (string[])["inner", "sign"])
            Assert.Equal([Vector3.Zero, new(0, 1080, 0), new(1920, 1080, 0), new(1920, 0, 0)], screen.Rect(sheet).GetWorldCorners());
        // One quad for each of the two sheets. A canvas drawn once by itself and again with its
        // parent would give more.
        Assert.Equal(2 * 6, _list.Corners.Length);
    }

    /// <summary>
    /// The cover hides the text only if it is opaque and reaches every edge. The fourth case leaves
    /// a strip of 2 at the side, and the last lets a tenth shine through its group.
    /// </summary>
    [Theory]
    [InlineData(""" "UiRect": "fill", "Image": { "sprite": "ground-college" } """, true)]
    [InlineData(""" "UiRect": "fill", "Image": { "sprite": "veil" } """, false)]
    [InlineData(""" "UiRect": "fill", "Image": { "sprite": "panel" } """, false)]
    [InlineData(""" "UiRect": "fill 2 0, fill", "Image": { "sprite": "ground-college" } """, false)]
    [InlineData(""" "UiRect": "fill", "CanvasGroup": { "alpha": 0.9 }, "Image": { "sprite": "ground-college" } """, false)]
    public void What_lies_behind_is_left_out_only_when_nothing_of_it_can_be_seen(string cover, bool hides)
    {
        using var screen = new ScreenFixture($$""" "/text": { "Label": { "text": "Behind" } }, "/cover": { {{cover}} } """);
        Frame(screen);
        int withText = _list.Corners.Length;
        screen.Get<Label>("text").Text = "";
        Frame(screen);
        // Compares the frame with the text to one where the text is empty. Equal counts mean that
        // the text had already been left out while it was there.
        Assert.Equal(hides, _list.Corners.Length == withText);
    }

    [Fact]
    public void What_a_page_hid_is_up_to_date_in_the_first_picture_that_shows_it_again()
    {
        using var screen = new ScreenFixture("""
            "/behind": { "UiRect": "fill", "Canvas": { }, "/row": { "UiRect": "left 0, top 0", "Row": { },
                "/text": { "Label": { "text": "Short" } }, "/end": { "UiRect": "left 0 20, top 0 20", "Image": { "sprite": "plain" } } } },
            "/page": { "UiRect": "fill", "Canvas": { "order": 1 }, "Image": { "sprite": "plain" } }
            """);
        for (int i = 0; i < 2; i++) Frame(screen);
        // Changed while the opaque page hides it. The row has to be laid out again although only
        // the page's six corners are drawn, or "end" would stand in its old place when it comes
        // back.
        screen.Get<Label>("behind/row/text").Text = "Much longer";
        Frame(screen);
        Assert.Equal(6, _list.Corners.Length);

        // Half clear, the page no longer hides what is behind. If the first such frame still
        // showed an old layout, it would differ from the second. More than 12 corners means that
        // the text is there besides the page and "end".
        screen.Get<Image>("page").Colour = Colour.White with { A = 0.5f };
        Frame(screen);
        var first = _list.Corners.ToArray();
        Frame(screen);
        Assert.Equal(_list.Corners.ToArray(), first);
        Assert.True(first.Length > 2 * 6);
    }

    [Fact]
    public void A_patterned_ground_fills_the_screen_from_its_first_frame_and_gets_its_pattern_from_a_worker()
    {
        using var screen = new ScreenFixture(""" "/ground": { "UiRect": "fill", "Image": { "sprite": "ground-college" } } """);
        screen.Loop.PaintBox = new PaintBox(GameFiles.Content);
        Frame(screen);
        var corners = _list.Corners.ToArray();
        Assert.Equal(GameScreen.Width, corners.Max(corner => corner.Position.X) - corners.Min(corner => corner.Position.X), 0.1f);
        // The painted picture can only take over in a later frame, so the wait itself keeps
        // drawing frames. The 30 seconds are a limit for slow machines, not an expected time.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Frame(screen);
            return _list.Corners.Length < corners.Length; // one picture in place of two ends and a stretched middle
        }, TimeSpan.FromSeconds(30)));
    }

    [Fact]
    public void The_ground_of_a_long_list_needs_no_page_of_its_own()
    {
        using var screen = new ScreenFixture(""" "/ground": { "UiRect": "left 0 200, top 0 5000", "Image": { "sprite": "ruler" } } """);
        Frame(screen);
        // The ground is 5000 high, more than a page of 2048, and must not be given a taller page.
        // Its lowest corner at 0 shows that it is cut off at the bottom of the screen instead of
        // running on to 720 - 5000.
        Assert.All(screen.Loop.PaintBox!.Atlas.Pages, page => Assert.Equal(2048, page.Height));
        Assert.Equal(0, _list.Corners.ToArray().Min(corner => corner.Position.Y), 0.1f);
    }

    [Fact]
    public void Art_that_changes_its_size_does_not_blink_while_it_is_painted_anew()
    {
        using var screen = new ScreenFixture(""" "/art": { "UiRect": "left 0 200, top 0 200", "Image": { "sprite": "heroes/pim-full" } } """);
        screen.Loop.PaintBox = new PaintBox(GameFiles.Content); // paints on workers, as the game does
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Frame(screen);
            return _list.Corners.Length > 0;
        }, TimeSpan.FromSeconds(30)));

        // A new size needs a new painting, which a worker has not delivered by the next frame.
        // Until then the old picture has to be stretched: the middle stays at x 100, so the right
        // edge lies at 450. With nothing drawn, Max would throw.
        screen.Rect("art").Size = new Vector2(700);
        Frame(screen);
        Assert.Equal(100 + 700 / 2, _list.Corners.ToArray().Max(corner => corner.Position.X), 8f); // it grows about its middle
    }

    /// <summary>Cards that flew out of a chest were empty until they hung still.</summary>
    [Fact]
    public void Art_that_grows_all_the_while_is_seen_before_it_stands_still()
    {
        using var screen = new ScreenFixture(""" "/art": { "UiRect": "left 0 200, top 0 200", "Image": { "sprite": "heroes/pim-full" } } """);
        screen.Loop.PaintBox = new PaintBox(GameFiles.Content);
        int size = 100;
        Assert.True(SpinWait.SpinUntil(() =>
        {
            // Each frame asks for a size one larger than the last, so no painting is ever of the
            // size now wanted. One made for an earlier size has to be shown. If none appears, the
            // loop ends with size at 701 and the range check below fails.
            screen.Rect("art").Size = new Vector2(size++);
            Frame(screen);
            return _list.Corners.Length > 0 || size > 700;
        }, TimeSpan.FromSeconds(30)));
        Assert.InRange(size, 100, 700);
    }

    /// <summary>
    /// The last two cases look at the same red disc: its middle at column 100 takes the dye, while
    /// the line at its edge, column 1, stays dark. A black dye comes out as a dark colour of the
    /// look, not as #000000.
    /// </summary>
    [Theory]
    [InlineData("heroes/pim-bust", "#000000", 100, "#3B3A5E")]
    [InlineData("skill-rim", "#000000", 100, "#161A38")]
    [InlineData("disc-tinted", "#FF0000", 100, "#FF0000")]
    [InlineData("disc-tinted", "#FF0000", 1, "#161A38")]
    public void A_dye_never_blackens_a_line_and_black_itself_is_a_colour_of_the_look(string sprite, string dye, int right, string seen)
    {
        using var screen = new ScreenFixture($$""" "/it": { "UiRect": "left 0 200, top 0 200", "Image": { "sprite": "{{sprite}}", "colour": "{{dye}}" } } """);
        Frame(screen);
        // Half a pixel is added to hit the centre of a pixel. The image covers y 520 to 720, so
        // 619.5 is just below its middle.
        Assert.Equal(seen, ColourAt(new Vector2(right + 0.5f, 619.5f)).ToString());
    }

    /// <summary>The colour of what was drawn last over a point of the screen, in pixels from the bottom left.</summary>
    private Rgba ColourAt(Vector2 point)
    {
        var colour = default(Rgba);
        foreach (var batch in _list.Batches.ToArray())
        {
            foreach (var quad in _list.Corners.Slice(batch.FirstCorner, batch.CornerCount).ToArray().Chunk(6))
            {
                // Takes the corners with the least and the greatest sum of x and y as bottom left
                // and top right, which holds for upright rectangles.
                var (from, to) = (quad.MinBy(corner => corner.Position.X + corner.Position.Y),
                    quad.MaxBy(corner => corner.Position.X + corner.Position.Y));
                // The point as a share of the quad. For a quad from (0, 520) to (200, 720) the
                // point (100.5, 619.5) gives (0.5025, 0.4975). A quad without width or height
                // divides by zero, and the resulting NaN or infinity fails the range check below.
                var part = (point - from.Position) / (to.Position - from.Position);
                if (batch.Texture is not { } page || part is not { X: >= 0 and <= 1, Y: >= 0 and <= 1 }) continue;
                var place = from.Part + (to.Part - from.Part) * part;
                // The share is carried over to the quad's part of the page, then turned into a row
                // and a column. Pixels lie row by row with four bytes each.
                int at = ((int)(place.Y * page.Height) * page.Width + (int)(place.X * page.Width)) * 4;
                // Later quads overwrite earlier ones without blending, so a clear pixel on top
                // replaces the colour below it. The tint of one corner stands for the whole quad.
                colour = new Rgba(page.Pixels[at], page.Pixels[at + 1], page.Pixels[at + 2], page.Pixels[at + 3]) * from.Colour;
            }
        }
        return colour;
    }

    /// <summary>
    /// Lets the screen run one frame before drawing, so that changes made by the test are laid out.
    /// The list is cleared in between, or counts would add up over the frames.
    /// </summary>
    private void Frame(ScreenFixture screen)
    {
        screen.Frames(1);
        _list.Clear();
        GameUi.Current.Draw(_list);
    }
}
