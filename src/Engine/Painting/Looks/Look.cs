using Engine.Painting.Pictures;
using Engine.Painting.Surfaces;
using Engine.Painting.Text;

namespace Engine.Painting.Looks;

/// <summary>The game's colours by meaning and its styles by name, from the files of one folder.</summary>
public sealed class Look
{
    private readonly IReadOnlyDictionary<string, Shade> _colours;
    private readonly IReadOnlyDictionary<string, TextStyle> _texts;
    private readonly IReadOnlyDictionary<string, SurfaceStyle> _surfaces;
    private readonly IReadOnlyDictionary<string, PictureStyle> _pictures;

    internal Look(LookReader read)
    {
        (_colours, _texts, _surfaces, _pictures) = (read.Colours, read.Texts, read.Surfaces, read.Pictures);
        States = read.States;
    }

    public StateStyle States { get; }

    public IEnumerable<string> SurfaceNames => _surfaces.Keys;

    /// <summary>
    /// Reads style.json and then the folder's other files by name, which may build on it. A mistake is reported with its line.
    /// </summary>
    public static Look Load(string folder) => new(LookReader.Read(
        Directory.GetFiles(folder, "*.json").OrderBy(file => Path.GetFileName(file) != "style.json")
            .ThenBy(file => file, StringComparer.Ordinal)));

    /// <summary>A colour in any form that the look's own files may use: "ink", "ink 40%". Nothing for another text.</summary>
    public Shade? TryColour(string text) => ShadeConverter.Parse(text, _colours);

    public Shade Colour(string name) => Find(_colours, name, "colour");

    public TextStyle Text(string name) => Find(_texts, name, "text style");

    public SurfaceStyle Surface(string name) => Find(_surfaces, name, "surface");

    /// <summary>Nothing for a name that is no surface.</summary>
    public SurfaceStyle? TrySurface(string name) => _surfaces.GetValueOrDefault(name);

    public PictureStyle Picture(string name) => Find(_pictures, name, "picture style");

    private static T Find<T>(IReadOnlyDictionary<string, T> all, string name, string kind) =>
        all.TryGetValue(name, out var found) ? found : throw new KeyNotFoundException($"The look has no {kind} '{name}'.");
}
