using Talvik.Common.Data;
using Talvik.Potions;

namespace Talvik.Databases;

/// <summary>All potion recipes, by id.</summary>
public sealed class PotionRecipeDatabase : Database<string, PotionRecipe>
{
    public override string GetKey(PotionRecipe value) => value.Id;
}
