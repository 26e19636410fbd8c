using Engine.Figures.Recipes;

namespace Engine.Tests.Figures;

/// <summary>The recipes of the game, read once for all tests.</summary>
public static class Recipes
{
    private static readonly Lazy<RecipeBook> Book = new(() => RecipeBook.Load(Folder));

    public static RecipeBook OfTheGame => Book.Value;

    public static string Folder => Path.Combine(GameFiles.Content, "figures");
}
