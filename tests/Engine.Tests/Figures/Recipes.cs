using Engine.Figures.Recipes;

namespace Engine.Tests.Figures;

/// <summary>The recipes of the game, read once for all tests.</summary>
public static class Recipes
{
    private static readonly Lazy<RecipeBook> Book = new(() => RecipeBook.Load(Folder));

    public static RecipeBook OfTheGame => Book.Value;

    public static string Folder
    {
        get
        {
            for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
                if (Path.Combine(at.FullName, "content", "figures") is var folder && Directory.Exists(folder)) return folder;
            throw new DirectoryNotFoundException("content/figures lies nowhere above the tests");
        }
    }
}
