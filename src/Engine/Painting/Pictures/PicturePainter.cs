namespace Engine.Painting.Pictures;

/// <summary>
/// Gives the painted icon or piece of art for a name, a style and a size; equal wishes share one picture.
/// </summary>
/// <param name="atOnce">Art appears in the frame that first shows it, instead of when a worker has painted it.</param>
public sealed class PicturePainter(Atlas atlas, PictureBook book, bool atOnce = false)
{
    private readonly StampCache<Key, Picture> _pictures = new();

    public PictureBook Book => book;

    /// <summary>Reads all art on a thread of its own, so that no screen stands bare meanwhile.</summary>
    public void ReadAhead() =>
        new Thread(book.ReadAll) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "art" }.Start();

    /// <summary>Width and height are real pixels, the scale is that of the screen.</summary>
    public Picture Get(string name, PictureStyle style, int width, int height, float scale)
    {
        var key = new Key(name, style, width, height, scale);
        return _pictures.TryFind(key, out var picture)
            ? picture
            : _pictures.Keep(key, Create(name, style, PictureSize.Of(style, width, height, scale)));
    }

    private Picture Create(string name, PictureStyle style, PictureSize size)
    {
        if (book.FindIcon(name) is { } icon) return new IconPicture(atlas, icon, style, size);
        return book.FindArt(name) is { } art
            ? new ArtPicture(atlas, art, style, size, atOnce)
            : throw new KeyNotFoundException($"There is no picture '{name}'.");
    }

    private readonly record struct Key(string Name, PictureStyle Style, int Width, int Height, float Scale);
}
