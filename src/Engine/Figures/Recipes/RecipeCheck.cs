using Engine.Content;
using Engine.Figures.Motion;

namespace Engine.Figures.Recipes;

/// <summary>
/// Reads every pose, clip and state, builds every figure once, coarsely and without light, and finds all mistakes of a book.
/// </summary>
public static class RecipeCheck
{
    private const float Coarse = 0.3f;

    public static IReadOnlyList<ContentProblem> Run(RecipeBook book)
    {
        var uses = new Dictionary<string, HashSet<string>>();
        var found = new List<(string Recipe, HashSet<ContentProblem> Mistakes)>();
        foreach (var recipe in book.Recipes.Values.Where(BuildsAFigure))
        {
            var builder = new RecipeBuilder(book, Coarse);
            builder.Build(recipe);
            uses[recipe.Name] = builder.Used;
            found.Add((recipe.Name, builder.Mistakes.Count > 0 ? FewerWhenWorn(book, recipe, builder.Mistakes) : []));
        }
        // a part may need what only its users have; its own mistakes show in their lists
        bool IsPart(string name) => uses.Any(user => user.Value.Contains(name) && !uses[name].Contains(user.Key));
        ContentProblem[] others = [.. book.Mistakes, .. new PoseBook(book).Mistakes, .. new StateBook(book).Mistakes];
        return [.. found.Where(f => f.Mistakes.Count > 0 && !IsPart(f.Recipe)).SelectMany(f => f.Mistakes).Concat(others).Distinct()
            .OrderBy(m => m.File, StringComparer.Ordinal).ThenBy(m => m.Line)];
    }

    private static bool BuildsAFigure(Recipe recipe) =>
        !recipe.Name.StartsWith("pose.") && !recipe.Name.StartsWith("clip.") && !recipe.Name.StartsWith("states.");

    /// <summary>A part that nobody uses yet, such as a spare mouth, cannot stand alone: it is tried on the shared body.</summary>
    private static HashSet<ContentProblem> FewerWhenWorn(RecipeBook book, Recipe recipe, HashSet<ContentProblem> alone)
    {
        if (!book.Recipes.ContainsKey("body") || !book.Recipes.ContainsKey("face")) return alone;
        string[] worn = ["use body", "use face mouth=none", "use " + recipe.Name];
        var builder = new RecipeBuilder(book, Coarse);
        builder.Build(recipe with { Lines = [.. worn.Select(text => new RecipeLine(recipe.File, recipe.Line, RecipeLine.Split(text)))] });
        return builder.Mistakes.Count < alone.Count ? builder.Mistakes : alone;
    }
}
