/*
 * Checks how pictures share the pages of an atlas: no overlap, reuse of places, and growth only
 * when it cannot be avoided. Surfaces are asked for through a SurfacePainter and written as quads,
 * whose page and U and V tell where they lie. NextFrame marks the border between frames: what was
 * shown since then must keep its place, what was not may give it up.
 */
using Engine.Painting;
using Engine.Painting.Surfaces;

namespace Engine.Tests.Painting;

public sealed class AtlasTests
{
    private readonly Atlas _atlas = new(pageSize: 256, pageLimit: 1);
    private readonly QuadList _quads = new();
    /// <summary>
    /// Keeps one style object for each colour, so that showing a colour again asks for the same
    /// surface.
    /// </summary>
    private readonly Dictionary<Rgba, SurfaceStyle> _styles = [];
    private readonly SurfacePainter _surfaces;

    public AtlasTests() => _surfaces = new SurfacePainter(_atlas, new StateStyle());

    [Fact]
    public void Pictures_of_one_frame_never_share_a_place_however_often_places_changed_hands()
    {
        // A fixed seed makes the same sizes come in each run, so a failure can be repeated.
        var random = new Random(7);
        var style = new SurfaceStyle { Face = Rgba.White, Rays = 1 };
        for (int frame = 0; frame < 300; frame++)
        {
            _atlas.NextFrame();
            _quads.Clear();
            for (int i = 0; i < 12; i++) _surfaces.Get(style, random.Next(1, 60), random.Next(1, 50), 1).Write(_quads, 0, 0, 1);
            // Quads that start at the same spot of a page show the same place and count once. Two
            // different places must not overlap in both directions at the same time.
            var places = _quads.Span.ToArray().DistinctBy(quad => (quad.Page, quad.U0, quad.V0)).ToArray();
            foreach (var one in places)
            {
                Assert.DoesNotContain(places, other => (other.U0, other.V0) != (one.U0, one.V0) && other.Page == one.Page
                    && one.U0 < other.U1 && other.U0 < one.U1 && one.V0 < other.V1 && other.V0 < one.V1);
            }
        }
        // The limit of one page may be passed by one, for frames whose pictures do not fit
        // together.
        Assert.InRange(_atlas.Pages.Count(), 1, 2);
    }

    [Fact]
    public void What_was_not_seen_for_longest_makes_room_and_comes_back_when_wanted()
    {
        var (red, green, blue) = (new Rgba(255, 0, 0), new Rgba(0, 255, 0), new Rgba(0, 0, 255));
        Assert.Equal(red, Show(red));
        _atlas.NextFrame();
        Assert.Equal(green, Show(green));
        _atlas.NextFrame();
        // Red was last seen two frames ago and green one, so blue takes red's place and green is
        // still there.
        Assert.Equal(blue, Show(blue));
        Assert.Equal(green, Show(green));
        Assert.Single(_atlas.Pages);
        // Blue and green have both been shown in this frame and neither may give way, so red needs
        // a second page despite the limit of 1.
        Assert.Equal(red, Show(red));
        Assert.Equal(2, _atlas.Pages.Count());
    }

    [Fact]
    public void A_window_that_keeps_changing_its_size_does_not_pile_up_pages()
    {
        var style = new SurfaceStyle { Rays = 1 };
        // The widths jump back and forth across the page size of 256. One is shown in each frame,
        // so the room of earlier ones is free to be used again.
        foreach (int width in (int[])[200, 300, 240, 400, 200, 500])
        {
            _atlas.NextFrame();
            _surfaces.Get(style, width, 200, 1).Write(_quads, 0, 0, width);
            Assert.Single(_atlas.Pages);
        }
    }

    [Fact]
    public void A_new_page_does_not_wait_for_busy_workers()
    {
        var surfaces = new SurfacePainter(new Atlas(pageSize: 256, pageLimit: 3), new StateStyle());
        var style = new SurfaceStyle { Face = Rgba.White, Rays = 0.0001f };
        var end = new ManualResetEventSlim();
        // Blocks the thread pool with waiting tasks, so painting that relied on a pool worker
        // would be stuck behind them.
        for (int i = 0; i < 200; i++) Task.Factory.StartNew(end.Wait, TaskCreationOptions.PreferFairness);
        var painting = new Thread(() =>
        {
            for (int width = 190; width < 194; width++) surfaces.Get(style, width, 120, 1).Write(_quads, 0, 0, width);
        });
        painting.Start();
        bool isPainted = painting.Join(TimeSpan.FromSeconds(20));
        // Releases the tasks before the check, so that they do not go on blocking other tests if
        // it fails. The time limit on Join turns a hang into a failure.
        end.Set();
        Assert.True(isPainted);
        Assert.Equal(2, _quads.Span.ToArray().DistinctBy(quad => quad.Page).Count());
    }

    /// <summary>Two of these fill the page.</summary>
    private Rgba Show(Rgba colour)
    {
        _styles.TryAdd(colour, new SurfaceStyle { Face = colour, Rays = 0.0001f });
        _quads.Clear();
        _surfaces.Get(_styles[colour], 200, 120, 1).Write(_quads, 0, 0, 200);
        var quad = _quads.Span[0];
        // Looks 20 pixels in from the corner of the place, at four bytes a pixel. For a place at
        // the origin of a page 256 wide that is (20 * 256 + 20) * 4 = 20560.
        int at = ((int)(quad.V0 * quad.Page.Height + 20) * quad.Page.Width + (int)(quad.U0 * quad.Page.Width) + 20) * 4;
        return new Rgba(quad.Page.Pixels[at], quad.Page.Pixels[at + 1], quad.Page.Pixels[at + 2], quad.Page.Pixels[at + 3]);
    }
}
