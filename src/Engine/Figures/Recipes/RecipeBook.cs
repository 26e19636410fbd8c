/*
 * Reads recipe files into recipes and colour names that builders look up later. Load and FromText
 * both feed Read, which sorts each line under the latest [name] header or, for pal lines, into the
 * colours. Reading does not stop at a bad line: it is noted in Mistakes, and where a name occurs
 * twice the first one stays. Find and Colour, in contrast, throw a RecipeException for what they
 * do not know.
 */
using System.Buffers;
using Engine.Content;

namespace Engine.Figures.Recipes;

/// <summary>All recipes, poses, clips and colour names of a folder. Once read it never changes, so workers may share it.</summary>
public sealed class RecipeBook
{
    /// <summary>
    /// How many names a colour may pass through. The limit also ends names that point at each other
    /// in a circle.
    /// </summary>
    private const int DeepestName = 8;
    private static readonly SearchValues<char> NameLetters =
        SearchValues.Create("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789.-");
    private readonly Dictionary<string, Recipe> _recipes = [];
    private readonly Dictionary<string, string> _colours = [];
    private readonly List<ContentProblem> _mistakes = [];

    public IReadOnlyDictionary<string, Recipe> Recipes => _recipes;
    /// <summary>What could not be read. Mistakes within the recipes show when they are built: see <see cref="RecipeCheck"/>.</summary>
    public IReadOnlyList<ContentProblem> Mistakes => _mistakes;

    public static RecipeBook Load(string folder)
    {
        var book = new RecipeBook();
        // The sorted order decides which of two equal names wins, so it must not depend on the
        // file system.
        foreach (string path in Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal))
            book.Read($"{Path.GetFileName(folder)}/{Path.GetFileName(path)}", File.ReadLines(path));
        return book;
    }

    public static RecipeBook FromText(string text)
    {
        var book = new RecipeBook();
        // A carriage return left at the end of a line vanishes when the words are split at white
        // space.
        book.Read("text", text.Split('\n'));
        return book;
    }

    /// <summary>Colours by name, as the files write them.</summary>
    public IReadOnlyDictionary<string, string> Colours => _colours;

    public Recipe Find(string name) => _recipes.GetValueOrDefault(name) ?? throw new RecipeException($"there is no recipe '{name}'");

    private void Read(string file, IEnumerable<string> lines)
    {
        Recipe? recipe = null;
        int number = 0;
        foreach (string text in lines)
        {
            var line = new RecipeLine(file, ++number, RecipeLine.Split(text));
            if (line.Words.Length == 0) continue;
            if (line.Words[0].StartsWith('['))
            {
                // The recipe becomes the current one even if its name is refused below. Its lines
                // then gather in an unregistered recipe and do not spill into the one before.
                recipe = new Recipe(line.Words[0].Trim('[', ']'), file, number, []);
                if (recipe.Name.AsSpan().ContainsAnyExcept(NameLetters))
                    Note(line, $"a name holds letters, digits, dots and hyphens, not '{recipe.Name}'");
                else if (!_recipes.TryAdd(recipe.Name, recipe))
                    Note(line, $"there is a [{recipe.Name}] already, in {_recipes[recipe.Name].File}");
            }
            else if (line.Words[0] == "pal") ReadColours(line);
            else if (recipe == null) Note(line, "a line before the first [recipe]");
            else recipe.Lines.Add(line);
        }
    }

    /// <summary>
    /// A pal line may stand anywhere, even before the first header, and does not end the recipe
    /// around it.
    /// </summary>
    private void ReadColours(RecipeLine line)
    {
        foreach (string word in line.Words.AsSpan(1))
        {
            int equals = word.IndexOf('=');
            if (equals <= 0) Note(line, $"'{word}' is not name=colour");
            else if (!_colours.TryAdd(word[..equals], word[(equals + 1)..])) Note(line, $"there is a colour '{word[..equals]}' already");
        }
    }

    private void Note(RecipeLine line, string text) => _mistakes.Add(new ContentProblem(line.File, line.Number, text));

    /// <summary>#rrggbb or a colour's name, times a factor if wanted: gold*.8</summary>
    public Vector3 Colour(string text)
    {
        int star = text.IndexOf('*');
        string name = star < 0 ? text : text[..star];
        // Follows names to their meaning: with gold=sun and sun=#f2c860, gold takes two lookups
        // and stops at a text that is no name.
        for (int i = 0; i < DeepestName && _colours.TryGetValue(name, out string? meaning); i++) name = meaning;
        if (!Values.Colour.TryParse(name, out var colour) || colour.A < 1) throw new RecipeException($"unknown colour '{text}'");
        // Everything after the first star is a product, so gold*.8*.5 is gold times 0.4. The
        // result may exceed 1.
        return new Vector3(colour.R, colour.G, colour.B) * (star < 0 ? 1 : Numbers.Parse(text.AsSpan(star + 1)));
    }
}
