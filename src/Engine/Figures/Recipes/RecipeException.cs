namespace Engine.Figures.Recipes;

/// <summary>Thrown while a line is read; whoever reads the recipe notes it with the place and goes on.</summary>
public sealed class RecipeException(string message) : Exception(message);
