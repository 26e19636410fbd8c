/*
 * Plays the brewing minigame as a chain of states held in _minigame, where a null recipe means
 * that no game is open. Clicking the burner or an ingredient assigns the next state, which makes
 * ObserveCraftingMinigameModel build the next model. Completing and dismissing both end in
 * CloseMinigame, which reports to the callback.
 */
using Engine.Streams;
using R3;
using Talvik.Inventory;

namespace Talvik.Potions;

public sealed partial class PotionCraftingService
{
    private readonly CurrentValue<(PotionRecipe? Recipe, MinigameState State)> _minigame = new(default);
    private Action<bool>? _minigameCallback;

    /// <summary>Brewing by hand, for show: it takes no ingredient and gives no potion.</summary>
    /// <param name="callback">Is told whether the player saw it through.</param>
    public void ShowCraftingMinigame(PotionRecipe recipe, Action<bool>? callback = null)
    {
        _minigameCallback = callback;
        // The set is new for each game, since the later states share it and change it in place.
        _minigame.Value = (recipe, new MinigameState(BurnerLit: false, ItemsAdded: [], LastItemsAdded: default));
    }

    public Observable<PotionCraftingMinigameScreenModel?> ObserveCraftingMinigameModel() =>
        _minigame.Select(game => game.Recipe == null ? null : MinigameModel(game.Recipe, game.State));

    private PotionCraftingMinigameScreenModel MinigameModel(PotionRecipe recipe, MinigameState state)
    {
        var ingredients = recipe.Ingredients.Select(item => new PotionCraftingMinigameIngredientModel
        {
            Icon = item.Icon,
            Name = item.NameOf(1),
            Used = state.ItemsAdded.Contains(item),
            OnClicked = () =>
            {
                state.ItemsAdded.Add(item);
                _minigame.Value = (recipe, state with { LastItemsAdded = new InventoryItemQuantity(item, 1) });
            },
        }).ToList();
        // The colour follows the share of ingredients used: 1 of 4 gives 0.25. Math.Max keeps the
        // share at 0 for a recipe without ingredients.
        return new PotionCraftingMinigameScreenModel
        {
            PotionName = recipe.Result.ItemName,
            PotionColour = recipe.CraftingMinigameColour.At(ingredients.Count(item => item.Used) / (float)Math.Max(1, ingredients.Count)),
            BurnerLit = state.BurnerLit,
            Ingredients = ingredients,
            IngredientAdded = state.LastItemsAdded.Item?.Icon,
            NumIngredientsAdded = state.LastItemsAdded.Quantity,
            OnBurnerClicked = () => _minigame.Value = (recipe, state with { BurnerLit = true, LastItemsAdded = default }),
            OnCompleted = () =>
            {
                // Opened before closing, so the card is already set when the callback runs.
                ShowPotionCraftedScreen(recipe, newPotion: true);
                CloseMinigame(completed: true);
            },
            OnDismissClicked = () => CloseMinigame(completed: false),
        };
    }

    private void CloseMinigame(bool completed)
    {
        // Cleared before the callback runs, so that a game started by the callback is not wiped
        // out.
        _minigame.Value = default;
        _minigameCallback?.Invoke(completed);
    }
}
