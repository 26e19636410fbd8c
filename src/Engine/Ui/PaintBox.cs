using Engine.Content;
using Engine.Loop;
using Engine.Painting;
using Engine.Painting.Looks;
using Engine.Painting.Pictures;
using Engine.Painting.Surfaces;
using Engine.Painting.Text;

namespace Engine.Ui;

/// <summary>
/// The game's look and everything that paints with it, from the content folder. What is read is shared by all games of a process, but
/// each paints on an atlas of its own.
/// </summary>
public sealed class PaintBox
{
    internal const string LookFolder = "look", IconFile = "icons/icons.json", ArtFolder = "art";

    private readonly bool _atOnce;

    /// <param name="atOnce">Art appears in the frame that first shows it, instead of when a worker has painted it.</param>
    /// <param name="artCache">Where art is kept once it is read.</param>
    /// <param name="pageSize">Less serves who paints little: the graphics card takes its time to make room for a page.</param>
    public PaintBox(string contentFolder, bool atOnce = false, string? artCache = null, int pageSize = Atlas.UsualPageSize)
        : this(
            Look.Load(Path.Combine(contentFolder, LookFolder)),
            new PictureBook(Path.Combine(contentFolder, IconFile), Path.Combine(contentFolder, ArtFolder), artCache),
            atOnce, pageSize)
    {
    }

    private PaintBox(Look look, PictureBook pictures, bool atOnce, int pageSize = Atlas.UsualPageSize)
    {
        (Look, Atlas, _atOnce) = (look, new Atlas(pageSize), atOnce);
        Surfaces = new SurfacePainter(Atlas, look.States, atOnce);
        Texts = new TextPainter(Atlas);
        Pictures = new PicturePainter(Atlas, pictures, atOnce);
    }

    public static PaintBox Current =>
        GameLoop.Current.PaintBox ?? throw new InvalidOperationException("Nobody has said where the look of the game lies.");

    /// <summary>
    /// For content that is read before there is a game: it may use no colour or picture that does not exist.
    /// </summary>
    public static PaintBox? ForContent { get; set; }

    internal static PaintBox? Known => GameLoop.Present?.PaintBox ?? ForContent;

    public Look Look { get; }
    public Atlas Atlas { get; }
    public Typesetter Typesetter { get; } = new();
    public TextPainter Texts { get; }
    public SurfacePainter Surfaces { get; }
    public PicturePainter Pictures { get; }

    /// <summary>The same look for one more game.</summary>
    public PaintBox ForAnotherGame() => new(Look, Pictures.Book, _atOnce);

    /// <exception cref="FormatException">Something of that name does not exist.</exception>
    internal void Check(Sprite sprite)
    {
        if (sprite != Sprite.Plain && Look.TrySurface(sprite.Name) == null && !Pictures.Book.Has(sprite.Name))
        {
            string suggestion = Suggestion.For(sprite.Name, Look.SurfaceNames.Concat(Pictures.Book.Names));
            throw new FormatException($"there is no surface, icon or piece of art of this name{suggestion}");
        }
        Find(Look.Picture, sprite.Style);
        Find(Look.Colour, sprite.Main);
        Find(Look.Colour, sprite.Accent);
    }

    /// <exception cref="FormatException">Something of that name does not exist.</exception>
    internal void Check(TextLook look)
    {
        Find(Look.Text, look.Style);
        Find(Look.Colour, look.Colour);
    }

    private static void Find<T>(Func<string, T> find, string? name)
    {
        try
        {
            if (name != null) find(name);
        }
        catch (KeyNotFoundException missing)
        {
            throw new FormatException(missing.Message, missing);
        }
    }
}
