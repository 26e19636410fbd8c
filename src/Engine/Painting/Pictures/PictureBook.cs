namespace Engine.Painting.Pictures;

/// <summary>
/// All icons by their name (<c>bolt</c>) and all art by its folder and name (<c>heroes/bruna-bust</c>), as they were drawn. Art is read
/// when it is first wanted. None of it ever changes, so games and workers may share it.
/// </summary>
public sealed class PictureBook
{
    private readonly Dictionary<string, Lazy<Art>> _art;
    private readonly Dictionary<string, Icon> _icons;

    /// <param name="cacheFolder">Where art is kept once it is read, for a faster start.</param>
    public PictureBook(string iconFile, string artFolder, string? cacheFolder = null)
    {
        _icons = Icon.ReadAll(iconFile);
        _art = Directory.EnumerateFiles(artFolder, "*.svg", SearchOption.AllDirectories).ToDictionary(
            NameOf, file =>
                new Lazy<Art>(() => new Art(file, cacheFolder == null ? null : Path.Combine(cacheFolder, NameOf(file) + ".art"))));

        string NameOf(string file) => Path.ChangeExtension(Path.GetRelativePath(artFolder, file), null).Replace('\\', '/');
    }

    public IEnumerable<string> Names => _icons.Keys.Concat(_art.Keys);

    public bool Has(string name) => _icons.ContainsKey(name) || _art.ContainsKey(name);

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

    internal Icon? FindIcon(string name) => _icons.GetValueOrDefault(name);

    internal Lazy<Art>? FindArt(string name) => _art.GetValueOrDefault(name);
}
