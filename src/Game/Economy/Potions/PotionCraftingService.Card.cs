/*
 * Shows the card of a potion and the short banner for a claimed one, each driven by a single
 * current value in which null means hidden. Both ShowPotionCraftedScreen methods set the context,
 * from which ObservePotionCraftedModel builds the model; dismissing the card sets the context back
 * to null.
 */
using Engine.Streams;
using R3;
using Talvik.Inventory;

namespace Talvik.Potions;

public sealed partial class PotionCraftingService
{
    private readonly CurrentValue<NewPotionBannerModel?> _newPotionBanner = new(null);
    private readonly CurrentValue<CraftedPotionContext?> _craftedPotion = new(null);

    /// <summary>Tells of each claimed potion, followed by none: a banner that starts listening later has nothing to repeat.</summary>
    public Observable<NewPotionBannerModel?> ObserveNewPotionBanner() => _newPotionBanner;

    public Observable<PotionCraftedScreenModel?> ObservePotionCraftedModel() => _craftedPotion.Select(context =>
        context == null ? null : new PotionCraftedScreenModel(context) { DismissClicked = () => _craftedPotion.Value = null });

    public void ShowPotionCraftedScreen(PotionRecipe recipe, bool newPotion) =>
        _craftedPotion.Value = new CraftedPotionContext(recipe.Result, recipe.Ingredients, newPotion);

    /// <summary>
    /// A potion that no recipe makes still gets its card, with an empty list of ingredients.
    /// </summary>
    public void ShowPotionCraftedScreen(PotionItemDefinition potion, bool newPotion) =>
        _craftedPotion.Value = new CraftedPotionContext(potion, RecipeFor(potion.Id)?.Ingredients ?? [], newPotion);

    private void ShowNewPotionBanner(PotionItemDefinition potion)
    {
        _newPotionBanner.Value = new NewPotionBannerModel { Icon = potion.Icon, Colour = potion.TypeColour, Name = potion.ItemName };
        _newPotionBanner.Value = null;
    }
}
