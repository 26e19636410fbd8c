using Engine.Content;

namespace Talvik.Potions;

// STAND-IN: a recipe as potion brewing defines it
public sealed class PotionRecipe : Asset
{
    [Authored(IsId = true)] public string Id = "";
}
