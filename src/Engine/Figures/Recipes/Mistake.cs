namespace Engine.Figures.Recipes;

/// <summary>What is wrong in a recipe file, and where.</summary>
public sealed record Mistake(string File, int Line, string Text)
{
    public override string ToString() => $"{File}:{Line}: {Text}";
}
