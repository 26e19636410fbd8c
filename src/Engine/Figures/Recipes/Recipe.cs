namespace Engine.Figures.Recipes;

/// <summary>A named text that builds a figure, or poses or moves one.</summary>
public sealed record Recipe(string Name, string File, int Line, List<RecipeLine> Lines);

/// <summary>One line of a recipe file, split at the blanks, with its place for messages.</summary>
public sealed record RecipeLine(string File, int Number, string[] Words)
{
    public static string[] Split(string text)
    {
        int comment = text.IndexOf("//", StringComparison.Ordinal);
        return (comment < 0 ? text : text[..comment]).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
    }
}
