/*
 * Tries the game's own look and pictures, and the reading of style files. Surfaces and pictures
 * are painted into an atlas that is new for each test, while the picture book is read once and
 * shared. A PicturePainter works at once if told to. Otherwise a picture writes no quad until its
 * Prepare has finished, so tests await that before they count quads.
 */
using Engine.Content;
using Engine.Painting;
using Engine.Painting.Looks;
using Engine.Painting.Pictures;
using Engine.Painting.Surfaces;

namespace Engine.Tests.Painting;

public sealed class LookTests
{
    private static readonly PictureBook Pictures = new(Path.Combine(GameFiles.Content, "icons", "icons.json"),
        Path.Combine(GameFiles.Content, "art"));

    private readonly Atlas _atlas = new();
    private readonly QuadList _quads = new();

    [Fact]
    public void Every_surface_of_the_game_can_be_painted_in_every_state()
    {
        var look = Look.Load(Path.Combine(GameFiles.Content, "look"));
        var surfaces = new SurfacePainter(_atlas, look.States);
        foreach (string name in look.SurfaceNames)
            foreach (var state in Enum.GetValues<SurfaceState>())
                surfaces.Get(look.Surface(name), 60, 40, 1, state).Write(_quads, 0, 0, 60);
        // U and V are parts of a page, so a value above 1 would reach beyond its edge.
        Assert.All(_quads.Span.ToArray(), quad => Assert.True(quad is { Right: > 0, U1: <= 1, V1: <= 1 }));
    }

    [Fact]
    public void Every_picture_of_the_game_shows_something()
    {
        // Painting inside the call lets the pixels be read straight after Write, without waiting
        // for a worker.
        var pictures = new PicturePainter(_atlas, Pictures, atOnce: true);
        Assert.All(Pictures.Names, name =>
        {
            _quads.Clear();
            pictures.Get(name, new PictureStyle(), 32, 32, 1).Write(_quads, 0, 0);
            var quad = _quads.Span[0];
            int top = (int)(quad.V0 * quad.Page.Height), bottom = (int)(quad.V1 * quad.Page.Height);
            var (from, to) = ((int)(quad.U0 * quad.Page.Width), (int)(quad.U1 * quad.Page.Width));
            // Looks row by row, since the place is only a part of the page's width. One byte other
            // than 0 in its rows is enough to show that something was painted.
            Assert.Contains(Enumerable.Range(top, bottom - top),
                row => quad.Page.Pixels.AsSpan((row * quad.Page.Width + from) * 4, (to - from) * 4).ContainsAnyExcept((byte)0));
        });
    }

    [Fact]
    public async Task Art_is_painted_by_a_worker_and_appears_when_it_is_ready()
    {
        var pictures = new PicturePainter(_atlas, Pictures);
        var picture = pictures.Get("heroes/pim-full", new PictureStyle { Edge = 4, Shadow = 3 }, 480, 480, 1);
        picture.Write(_quads, 0, 0);
        // Writing before the art is ready is allowed and simply adds nothing.
        Assert.Equal(0, _quads.Count);
        await picture.Prepare();
        picture.Write(_quads, 0, 0);
        Assert.Equal(1, _quads.Count);
    }

    [Fact]
    public async Task Art_that_is_on_the_screen_keeps_its_place_when_much_that_is_new_comes_before_it()
    {
        var atlas = new Atlas(pageSize: 256, pageLimit: 1);
        var portrait = new PicturePainter(atlas, Pictures).Get("heroes/pim-full", new PictureStyle(), 50, 50, 1);
        var cards = new SurfacePainter(atlas, new StateStyle());
        // The portrait has to be ready and shown once before the new frame, since it is its place
        // from the last frame that is at stake.
        await portrait.Prepare();
        portrait.Write(_quads, 0, 0);
        atlas.NextFrame();
        // Ten widths make ten different surfaces. At full size they cover about 102,000 pixels,
        // while the one page has 65,536, and all of them are asked for before the portrait is
        // shown again.
        for (int width = 200; width < 210; width++) cards.Get(new SurfaceStyle { Rays = 1 }, width, 50, 1).Write(_quads, 0, 0, width);
        _quads.Clear();
        portrait.Write(_quads, 0, 0);
        Assert.Equal(1, _quads.Count);
    }

    [Theory]
    [InlineData("""{ "surfaces": {\n "a": { "face": "#FFFFFF" },\n "b": { "from": "a",\n "korner": 3 } } }""", 4, "korner")]
    [InlineData("""{ "colours": { "ink": "#161A38" },\n "texts": {\n "a": { "face": "inc" } } }""", 3, "'inc' is no colour")]
    [InlineData("""{ "surfaces": {\n "b": { "from": "a" } } }""", 2, "'a'")]
    [InlineData("""{ "colours": { "ink": "#161A38",\n "paper": "#000000" } }""", 2, "'paper' is given twice")]
    public void A_mistake_in_a_style_file_is_reported_with_its_line(string text, int line, string what)
    {
        string folder = Directory.CreateTempSubdirectory().FullName, file = Path.Combine(folder, "more.json");
        File.WriteAllText(Path.Combine(folder, "style.json"), """{ "colours": { "paper": "#FFF9EC" } }""");
        // Raw strings keep \n as two characters, so they are turned into real line breaks here.
        // Without that each text would be a single line and the line numbers would mean nothing.
        File.WriteAllText(file, text.Replace("\\n", "\n"));
        var mistake = Assert.Single(Assert.Throws<ContentException>(() => Look.Load(folder)).Problems);
        // The problems are already in memory, so the folder can go before they are checked.
        Directory.Delete(folder, recursive: true);
        Assert.EndsWith($"/{Path.GetFileName(file)}", mistake.File);
        Assert.Equal(line, mistake.Line);
        Assert.Contains(what, mistake.Text);
    }
}
