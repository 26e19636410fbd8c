using Talvik.Common.Data;

namespace Talvik.Potions;

/// <summary>All potion recipes, by id.</summary>
public sealed class PotionRecipeDatabase : Database<string, PotionRecipe>
{
    public override string GetKey(PotionRecipe value) => value.Id;
}
