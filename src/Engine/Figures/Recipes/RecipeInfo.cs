namespace Engine.Figures.Recipes;

/// <summary>Reads the `info` lines of a recipe without building its solids, for rules that need them when no picture is made.</summary>
public sealed class RecipeInfo(RecipeBook book)
{
    private readonly Dictionary<string, Dictionary<string, string>> _known = [];
    private readonly Dictionary<string, bool> _hasInfo = [];

    /// <summary>The same as the built figure's <see cref="Figure.Info"/>.</summary>
    public IReadOnlyDictionary<string, string> Of(string recipe)
    {
        if (_known.TryGetValue(recipe, out var info)) return info;
        Read(book.Find(recipe), new Variables(), info = []);
        return _known[recipe] = info;
    }

    private void Read(Recipe recipe, Variables variables, Dictionary<string, string> info)
    {
        foreach (var line in recipe.Lines)
        {
            if (!MayTell(line) && line.Words[0] is not ("def" or "set")) continue;
            var fields = new Fields(line, variables);
            if (!fields.Wanted) continue;
            var target = fields.Kind == "use" ? new Variables(variables) : variables;
            foreach (var (name, value) in fields.Values)
            {
                if (fields.Kind == "info") info[name] = value;
                else if (fields.Kind == "def") target.SetIfMissing(name, value);
                else if (fields.Kind == "set" || !Vocabulary.PlacesUse(name)) target.Set(name, value);
            }
            if (fields.Kind == "use") Read(book.Find(fields.Word("the name of a recipe")), target, info);
        }
    }

    /// <summary>Most of a room is props without any `info`; skipping them makes reading a room cheap.</summary>
    private bool MayTell(RecipeLine line) => line.Words switch
    {
        ["info", ..] => true,
        ["use", var name, ..] => name.Contains('$') || HasInfo(name),
        _ => false,
    };

    private bool HasInfo(string recipe)
    {
        if (_hasInfo.TryGetValue(recipe, out bool has)) return has;
        _hasInfo[recipe] = false; // ends the search in a recipe that uses itself
        return _hasInfo[recipe] = book.Find(recipe).Lines.Exists(MayTell);
    }
}
