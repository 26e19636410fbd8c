namespace Engine.Painting.Pictures;

/// <summary>
/// Gives icons by their name (<c>bolt</c>) and art by its folder and name (<c>heroes/bruna-bust</c>).
/// Equal wishes share one picture. Art is painted by a worker and appears when it is ready, or at once for tests.
/// </summary>
public sealed class PicturePainter
{
    private readonly StampCache<Key, Picture> _pictures = new();
    private readonly Dictionary<string, Lazy<Art>> _art;
    private readonly Dictionary<string, Icon> _icons;
    private readonly Atlas _atlas;
    private readonly bool _atOnce;

    /// <param name="cacheFolder">Where art is kept once it is read, for a faster start.</param>
    public PicturePainter(Atlas atlas, string iconFile, string artFolder, bool atOnce = false, string? cacheFolder = null)
    {
        (_atlas, _atOnce) = (atlas, atOnce);
        _icons = Icon.ReadAll(iconFile);
        _art = Directory.EnumerateFiles(artFolder, "*.svg", SearchOption.AllDirectories).ToDictionary(
            NameOf, file =>
                new Lazy<Art>(() => new Art(file, cacheFolder == null ? null : Path.Combine(cacheFolder, NameOf(file) + ".art"))));

        string NameOf(string file) => Path.ChangeExtension(Path.GetRelativePath(artFolder, file), null).Replace('\\', '/');
    }

    public IEnumerable<string> Names => _icons.Keys.Concat(_art.Keys);

    /// <summary>
    /// Reads all art on a thread of its own. The first file alone takes half a second, for which a screen would stand bare.
    /// </summary>
    public void ReadAhead()
    {
        _atlas.PrepareNextPage();
        new Thread(ReadAll) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "art" }.Start();
    }

    /// <summary>Width and height are real pixels, the scale is that of the screen.</summary>
    public Picture Get(string name, PictureStyle style, int width, int height, float scale)
    {
        var key = new Key(name, style, width, height, scale);
        return _pictures.TryFind(key, out var picture)
            ? picture
            : _pictures.Keep(key, Create(name, style, PictureSize.Of(style, width, height, scale)));
    }

    /// <summary>Returns when all art is read, and kept on disk if there is a folder for it.</summary>
    public void ReadAll()
    {
        foreach (var art in _art.Values)
        {
            try
            {
                _ = art.Value;
            }
            catch (Exception) // the file's mistake is kept, and thrown again for whoever shows it
            {
            }
        }
    }

    private Picture Create(string name, PictureStyle style, PictureSize size)
    {
        if (_icons.TryGetValue(name, out var icon)) return new IconPicture(_atlas, icon, style, size);
        return _art.TryGetValue(name, out var art)
            ? new ArtPicture(_atlas, art, style, size, _atOnce)
            : throw new KeyNotFoundException($"There is no picture '{name}'.");
    }

    private readonly record struct Key(string Name, PictureStyle Style, int Width, int Height, float Scale);
}
