using Engine.Content;

namespace Talvik.Crafting;

/// <summary>A collection of recipes. The bench offers only those of the <see cref="CraftingConfig"/>.</summary>
public sealed class CraftingDefinition : Asset
{
    public RecipeDefinition[] Recipes = [];
}
