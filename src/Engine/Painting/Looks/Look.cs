using Engine.Painting.Pictures;
using Engine.Painting.Surfaces;
using Engine.Painting.Text;

namespace Engine.Painting.Looks;

/// <summary>The game's colours by meaning and its styles by name, all from one file.</summary>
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

    /// <summary>Reads the style file; a mistake in it is reported with its line.</summary>
    public static Look Load(string file) => new(LookReader.Read(file));

    public Shade Colour(string name) => Find(_colours, name, "colour");

    public TextStyle Text(string name) => Find(_texts, name, "text style");

    public SurfaceStyle Surface(string name) => Find(_surfaces, name, "surface");

    /// <summary>Nothing for a name that is no surface.</summary>
    public SurfaceStyle? TrySurface(string name) => _surfaces.GetValueOrDefault(name);

    public PictureStyle Picture(string name) => Find(_pictures, name, "picture style");

    private static T Find<T>(IReadOnlyDictionary<string, T> all, string name, string kind) =>
        all.TryGetValue(name, out var found) ? found : throw new KeyNotFoundException($"The look has no {kind} '{name}'.");
}
