/*
 * Loads a folder of recipes in the constructor and keeps them by name, each but the groups with
 * its JSON text and file. Groups and instruments are read first, because effects and music are
 * checked against them. A failed check is noted by the RecipeReader and loading goes on, until the
 * end throws all that was noted. Afterwards a sound's text can be asked for, to tell whether it
 * has changed.
 */
using Engine.Content;
using Engine.Sound.Synthesis.Generators;

namespace Engine.Sound.Recipes;

/// <summary>All sounds that are authored: groups.json, instruments.json, effects*.json and music/*.json of one folder.</summary>
public sealed class SoundBook
{
    /// <summary>
    /// Effects and pieces share one set of names here, while instruments have prefixed keys: an
    /// effect may be called like an instrument, but not like a piece.
    /// </summary>
    private readonly Dictionary<string, string> _sources = [], _files = [];

    public SortedDictionary<string, SoundRecipe> Effects { get; } = new(StringComparer.Ordinal);
    public SortedDictionary<string, Piece> Pieces { get; } = new(StringComparer.Ordinal);
    public Dictionary<string, Instrument> Instruments { get; } = [];
    public Dictionary<string, GroupSettings> Groups { get; } = [];

    /// <param name="checksAll">
    /// Without it notes are written out only for music that is played, and mistakes in them wait until then.
    /// </param>
    /// <exception cref="ContentException">Tells every mistake in all files.</exception>
    public SoundBook(string folder, bool checksAll = true)
    {
        var reader = new RecipeReader(folder);
        reader.ReadEntries<GroupSettings>("groups.json", (name, group, _) => Groups[name] = group);
        reader.ReadEntries<Instrument>("instruments.json", (name, instrument, source) =>
        {
            // Each check stands alone, since a throw ends only the action it is in: a name used
            // twice does not hide a mistake in the layers.
            reader.Check(() => Add(InstrumentKey(name), "instruments.json", source));
            Instruments[name] = instrument;
            reader.Check(() => CheckLayers(instrument.Layers));
        });
        foreach (string file in reader.Find("effects*.json"))
        {
            reader.ReadEntries<SoundRecipe>(file, (name, recipe, source) =>
            {
                reader.Check(() => Add(name, file, source));
                // Stored even when its name is taken; the constructor then throws at its end, so
                // no caller gets such a book.
                Effects[name] = recipe;
                reader.Check(() => CheckGroup(recipe.Group));
                reader.Check(() => CheckLayers(recipe.Layers));
            });
        }
        foreach (string file in reader.Find("music/*.json"))
        {
            // The name comes from the file: music/march.json becomes "march".
            reader.Read<Piece>(file, (name, piece, source) =>
            {
                reader.Check(() => Add(name, file, source));
                Pieces[name] = piece;
                if (checksAll) reader.Check(() => CheckPiece(piece));
            });
        }
        reader.ThrowProblems();
    }

    /// <summary>All that a sound is made of, as text: when it changes, the sound does.</summary>
    public string Source(string name)
    {
        // Throws KeyNotFoundException for a name that is neither an effect nor a piece.
        var instruments = Effects.TryGetValue(name, out var recipe) ? recipe.Layers.Select(layer => layer.Play)
            : Pieces[name].Parts.Values.Select(part => part.Play);
        // Layers with a generator have no instrument, and OfType drops their nulls. Sorting and
        // removing repeats give each instrument's text one fixed place.
        var played = instruments.OfType<string>().Distinct().Order(StringComparer.Ordinal);
        return string.Join('\n', [name, _sources[name], .. played.Select(instrument => _sources[InstrumentKey(instrument)])]);
    }

    /// <summary>The path, in its folder, of the file that holds a sound.</summary>
    public string FileOf(string name) => _files[name];

    private static string InstrumentKey(string name) => $"instrument {name}";

    private void Add(string name, string file, string source)
    {
        // The first holder of a name keeps its file and text, because the throw comes before the
        // text is stored.
        if (!_files.TryAdd(name, file)) throw new FormatException($"There is another '{name}' in {_files[name]}.");
        _sources[name] = source;
    }

    private void CheckGroup(string name)
    {
        if (!Groups.ContainsKey(name)) throw new FormatException($"There is no group '{name}'.");
    }

    private void CheckLayers(SoundLayer[] layers)
    {
        if (layers.Length == 0) throw new FormatException("It has no layers.");
        foreach (var layer in layers)
        {
            if (layer.Play != null) CheckInstrument(layer.Play);
            if (!Throat.CanSay(layer.Vowels)) throw new FormatException($"No voice can say '{layer.Vowels}'.");
        }
    }

    private void CheckPiece(Piece piece)
    {
        foreach (var part in piece.Parts.Values) CheckInstrument(part.Play);
        // Asking for the score writes out the notes, which throws if they are wrong; otherwise the
        // piece keeps the result for later use.
        _ = piece.Score;
    }

    private void CheckInstrument(string name)
    {
        if (!Instruments.ContainsKey(name)) throw new FormatException($"There is no instrument '{name}'.");
    }
}
