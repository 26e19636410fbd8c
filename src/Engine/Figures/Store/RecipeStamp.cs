using System.Text;
using Engine.Figures.Recipes;
using Engine.Files;

namespace Engine.Figures.Store;

/// <summary>
/// A number for a recipe with all that it uses, and for this version of the engine. Whenever any of it changes, kept figures are out of
/// date.
/// </summary>
public sealed class RecipeStamp
{
    private readonly RecipeBook _book;
    private readonly StringBuilder _text = new();
    private readonly HashSet<Recipe> _seen = [];

    private RecipeStamp(RecipeBook book) => _book = book;

    public static UInt128 Of(RecipeBook book, string recipe)
    {
        var stamp = new RecipeStamp(book);
        stamp._text.Append(typeof(RecipeStamp).Module.ModuleVersionId); // differs whenever the engine was changed
        foreach (var (name, colour) in book.Colours) stamp._text.Append(name).Append('=').Append(colour);
        stamp.Add(book.Find(recipe));
        return KeptFile.StampOf(stamp._text.ToString());
    }

    private void Add(Recipe recipe)
    {
        if (!_seen.Add(recipe)) return;
        _text.Append('[').Append(recipe.Name).Append(']');
        foreach (var line in recipe.Lines)
        {
            _text.AppendJoin(' ', line.Words).Append('\n');
            if (line.Words[0] == "use" && line.Words.Length > 1) AddUsed(line.Words[1]);
            else if (line.Words[0] == "scatter") AddUsed(Array.Find(line.Words, word => word.StartsWith("what="))?["what=".Length..] ?? "");
        }
    }

    /// <summary>A name that ends in a variable may mean any recipe that begins like it.</summary>
    private void AddUsed(string name)
    {
        int variable = name.IndexOf('$');
        if (variable < 0)
        {
            if (_book.Recipes.TryGetValue(name, out var recipe)) Add(recipe);
            return;
        }
        foreach (var recipe in _book.Recipes.Values)
            if (recipe.Name.AsSpan().StartsWith(name.AsSpan(0, variable))) Add(recipe);
    }
}
