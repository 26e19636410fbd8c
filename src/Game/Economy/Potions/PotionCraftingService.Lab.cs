/*
 * Turns the state of the lab into screen models and the player's clicks back into actions. While
 * the screen is visible, ObserveOpenLab calls LabModel after a change of selection, slots,
 * recipes, inventory or skip price, and each model is built anew from the current state. Its
 * callbacks lead to methods such as Brew, UseSlot and SelectPotion, whose changes publish the
 * values that cause the next model.
 */
using Engine.Streams;
using R3;
using Talvik.Common.Streams;
using Talvik.Inventory;

namespace Talvik.Potions;

public sealed partial class PotionCraftingService
{
    private readonly CurrentValue<bool> _screenVisible = new(false);
    private readonly CurrentValue<PotionRecipe?> _selectedPotion = new(null);

    public void ShowPotionCrafting()
    {
        // Cleared before the lab becomes visible, so it opens without the page of the last visit.
        _selectedPotion.Value = null;
        _screenVisible.Value = true;
    }

    public void SelectPotion(PotionRecipe recipe) => _selectedPotion.Value = recipe;

    /// <summary>None while the lab is closed. A new model also comes whenever time has made a skip cheaper.</summary>
    public Observable<PotionCraftingScreenModel?> CreatePotionCraftingScreenModel() =>
        _screenVisible.Select(visible => visible ? ObserveOpenLab() : Observable.Return<PotionCraftingScreenModel?>(null)).Switch();

    private Observable<PotionCraftingScreenModel?> ObserveOpenLab()
    {
        // Each publication of the slots rebuilds the price streams and Switch drops the old ones,
        // so a slot that has just begun or ended a brew gets the right kind of stream.
        var slotsAndSkipCosts = _craftingSlots
            .Select(slots => slots.Select((_, index) => ObserveSkipCost(index)).CombineLatestList())
            .Switch();
        return _selectedPotion.CombineLatest(slotsAndSkipCosts, _unlockedRecipes, _inventoryService.ObserveItemChange(),
            PotionCraftingScreenModel? (selected, _, _, _) => LabModel(selected));
    }

    /// <summary>
    /// Prepend gives a price at once instead of at the next frame, and DistinctUntilChanged lets
    /// only new prices through. With intervals of 60 seconds at 2 each and no override, 150 seconds
    /// left cost 6, and the next value, 4, comes at 120.
    /// </summary>
    private Observable<InventoryItemQuantity?> ObserveSkipCost(int slotIndex) => Slots[slotIndex].Deadline == null
        ? Observable.Return<InventoryItemQuantity?>(null)
        : Observable.EveryUpdate().Prepend(Unit.Default).Select(_ => GetSkipCost(slotIndex)).DistinctUntilChanged();

    private PotionCraftingScreenModel LabModel(PotionRecipe? selected) => new()
    {
        CraftingSlots = [.. Slots.Select(SlotModel)],
        RecipeButtons = [.. Recipes.Select(known => RecipeButton(known.Key, known.Key == selected, showRecipe: !known.Value))],
        LacksRecipes = _potionRecipeDatabase.GetAllContents().Any(recipe => !IsRecipeUnlocked(recipe)),
        SelectedPotion = selected == null ? null : Describe(selected),
        OnBrewClicked = () => Brew(selected),
        OnUnselectPotionClicked = () => _selectedPotion.Value = null,
        OnPotionInfoClicked = selected == null ? null : () => ShowPotionCraftedScreen(selected, newPotion: false),
        OnBackClicked = () => _screenVisible.Value = false,
    };

    private PotionCraftingSlotModel SlotModel(PotionCraftingSlot slot, int index)
    {
        // Configure keeps one slot for each unlock cost, so the index fits both lists.
        var (unlockCost, skipCost) = (_config.SlotUnlockCosts![index], GetSkipCost(index));
        return new(slot, unlockCost, Owned(unlockCost.Item), skipCost, Owned(skipCost?.Item)) { OnClicked = () => UseSlot(index) };
    }

    private PotionRecipeButtonModel RecipeButton(PotionRecipe recipe, bool selected, bool showRecipe) =>
        new(recipe, Owned(recipe.Result), selected, showRecipe, CanBrew(recipe)) { OnClicked = () => SelectPotion(recipe) };

    private PotionInfo Describe(PotionRecipe recipe) => new()
    {
        Name = recipe.Result.ItemName,
        Description = recipe.Result.Ability?.Description ?? "",
        Rarity = recipe.Result.Rarity?.Name ?? "",
        Icon = recipe.Result.Icon,
        TypeColour = recipe.Result.TypeColour,
        CategoryIcon = recipe.Result.PotionType?.Icon,
        CategoryName = recipe.Result.PotionType?.Name ?? "",
        CurrentCoins = Owned(_config.PotionCostCurrency),
        CoinsRequired = recipe.Cost,
        BrewingTime = TimeSpan.FromSeconds(recipe.BrewingTime),
        IngredientRequirements = [.. recipe.Ingredients.Select(item => new PotionIngredientModel(item, required: 1, Owned(item)))],
    };

    private void Brew(PotionRecipe? recipe)
    {
        // Checked again at the click. CanBrew also requires an idle slot, so FindIndex below does
        // not give -1.
        if (recipe == null || !CanBrew(recipe)) return;

        CraftPotion(recipe, Slots.FindIndex(slot => slot.IsIdle));
        _selectedPotion.Value = null;
    }

    private void UseSlot(int index)
    {
        // An empty slot ends in SkipTimer too, which does nothing there because GetSkipCost gives
        // null without a deadline.
        if (Slots[index].Locked) UnlockSlot(index);
        else if (IsReady(Slots[index])) ClaimSlot(index);
        else SkipTimer(index);
    }

    private int Owned(InventoryItemDefinition? item) => item == null ? 0 : _inventoryService.GetItemQuantity(item);
}
