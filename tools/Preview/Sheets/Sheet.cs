/*
 * Gives the sheets their drawing helpers and turns the collected quads into a PNG. Save lays down
 * the paper, calls the Draw of the derived sheet, then blits the quads in the order they were
 * added, so later calls cover earlier ones. Helpers take design units from the upper left, scale
 * them to real pixels and flip y, as quads count from the bottom. The quad list isn't emptied, so
 * a sheet is meant for one Save.
 */
using Engine.Painting;
using Engine.Painting.Looks;
using Engine.Painting.Pictures;
using Engine.Painting.Surfaces;
using Engine.Painting.Text;
using Engine.Ui;
using SkiaSharp;

namespace Preview.Sheets;

/// <summary>A page of 1280x720 drawn from the same quads as the game's screens; places count from the upper left corner.</summary>
internal abstract class Sheet
{
    /// <summary>
    /// One layout is reused for all texts; Text sets it and writes it out at once, before the next
    /// call overwrites it.
    /// </summary>
    private readonly TextLayout _layout = new();
    private readonly PaintBox _box = new(FindContent(), atOnce: true);
    private readonly QuadList _quads = new();
    private readonly float _scale;

    protected Sheet(float scale) => _scale = scale;

    protected Look Look => _box.Look;

    protected PicturePainter Pictures => _box.Pictures;

    public void Save(string file)
    {
        _box.Atlas.Fill(_quads, 0, 0, Real(1280), Real(720), Look.Colour("paper"));
        Draw();
        var (width, height) = (Real(1280), Real(720));
        using var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        foreach (ref var quad in _quads.Span) QuadBlitter.Draw(quad, picture.GetPixelSpan(), width, height);
        // File.Create doesn't make folders, so the target's folder is made first; the full path is
        // needed because a bare file name has no folder part.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var png = File.Create(file);
        picture.Encode(png, SKEncodedImageFormat.Png, 100);
        Console.WriteLine($"{file}: {_quads.Count} quads, {_box.Atlas.Pages.Count()} pages, {_box.Atlas.Size / 1e6:0} MB");
    }

    protected abstract void Draw();

    protected void Surface(string style, float x, float y, float width, float height, SurfaceState state = SurfaceState.Normal)
    {
        var surface = _box.Surfaces.Get(Look.Surface(style), Real(width), Real(height), _scale, state);
        // Passes the lower edge counted from the bottom: at scale 2, y 50 and height 60 give 1440
        // - 100 - 120 = 1220.
        surface.Write(_quads, Real(x), Real(720) - Real(y) - Real(height), Real(width));
    }

    /// <summary>A surface with a text on the middle of its face.</summary>
    protected void Labelled(string style, string text, string type, float x, float y, float width, float height,
        SurfaceState state = SurfaceState.Normal, string? colour = null)
    {
        Surface(style, x, y, width, height, state);
        // Fetched in the same state as the one drawn, so that the text follows the face when a
        // state moves it.
        var surface = _box.Surfaces.Get(Look.Surface(style), Real(width), Real(height), _scale, state);
        // The face insets are in real pixels and are divided back to design units. With 0 above
        // and 10 below at scale 1, a surface 60 high has its middle at y + 25 instead of y + 30.
        float middle = y + (height + (surface.FaceTop - surface.FaceBottom) / _scale) / 2;
        Text(text, type, x, middle, width, TextAlign.Centre, colour);
    }

    /// <summary>Writes a text around the middle of a line.</summary>
    protected void Text(string text, string type, float x, float middle, float room = 2000, TextAlign align = TextAlign.Left,
        string? colour = null, float size = 0)
    {
        var style = Look.Text(type);
        // A size of 0 keeps the size of the style.
        if (size > 0) style = style with { Size = size };
        _box.Typesetter.Set(_layout, text, colour == null ? style : style with { Face = Look.Colour(colour) }, room, align);
        // The layout is placed by its upper edge, so half its height is taken from the middle
        // before y is flipped.
        _box.Texts.Write(_layout, new Vector2(x * _scale, Real(720) - (middle - _layout.Height / 2) * _scale), _scale, _quads);
    }

    protected void Picture(string name, string style, float x, float y, float width, float height, string? main = null,
        string? accent = null)
    {
        var finish = Look.Picture(style);
        if (main != null) finish = finish with { Main = Look.Colour(main).Top };
        if (accent != null) finish = finish with { Accent = Look.Colour(accent).Top };
        Pictures.Get(name, finish, Real(width), Real(height), _scale).Write(_quads, Real(x), Real(720) - Real(y) - Real(height));
    }

    /// <summary>
    /// Round takes exact halves to the even neighbour, so 2.5 becomes 2 and 3.5 becomes 4.
    /// </summary>
    private int Real(float length) => (int)MathF.Round(length * _scale);

    private static string FindContent()
    {
        string folder = AppContext.BaseDirectory;
        // Climbs from the program's own folder, not the working directory, until content/look is
        // found. Above the root GetDirectoryName gives null, which ends the climb with an
        // IOException that Program reports.
        while (!Directory.Exists(Path.Combine(folder, "content", "look")))
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("There is no content folder above the program.");
        return Path.Combine(folder, "content");
    }
}
