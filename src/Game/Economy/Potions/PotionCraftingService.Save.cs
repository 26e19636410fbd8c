/*
 * Converts the lab's recipes and slots to save data and back. GetSaveData writes recipes by id and
 * slots by position; LoadSaveData restores them if there is a save, and in either case starts
 * watching for the clock being set back. Saved recipes and brews that the database no longer knows
 * are left out with a warning.
 */
using Engine.Diagnostics;
using R3;
using Talvik.Saves;

namespace Talvik.Potions;

public sealed partial class PotionCraftingService : ISaveHandler
{
    public void GetSaveData(SaveData saveData) => saveData.PotionCraftingSaveData = new PotionCraftingSaveData
    {
        UnlockedRecipes = Recipes.ToDictionary(recipe => recipe.Key.Id, recipe => recipe.Value),
        PotionSlots = Slots.ConvertAll(static slot => new PotionCraftingSlotSaveData
        {
            Unlocked = !slot.Locked,
            PotionId = slot.Result?.Id ?? "",
            BrewingStarted = slot.StartTime ?? DateTime.MinValue,
            BrewingFinished = slot.Deadline ?? DateTime.MinValue,
        }),
    };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        if (saveData?.PotionCraftingSaveData is { } saved) Restore(saved);
        _disposables.Add(_timeService.ObserveSetBack().Subscribe(_ => ShortenBrews()));
        return Observable.Return(Unit.Default);
    }

    private void Restore(PotionCraftingSaveData saved)
    {
        // Slots match by position, and saved ones beyond the configured count are dropped. Slots
        // is empty until Configure has run, so the configuration must come first.
        foreach (var (index, slot) in (saved.PotionSlots ?? []).Take(Slots.Count).Index()) Slots[index] = Restore(slot);
        foreach (var (id, flag) in saved.UnlockedRecipes ?? [])
        {
            if (_potionRecipeDatabase.GetValue(id) is { } recipe) Recipes.TryAdd(recipe, flag);
            else Log.Warning($"The saved recipe '{id}' does not exist any more.");
        }
        _unlockedRecipes.Value = Recipes;
    }

    private PotionCraftingSlot Restore(PotionCraftingSlotSaveData saved)
    {
        var slot = new PotionCraftingSlot { Locked = !saved.Unlocked };
        if (string.IsNullOrEmpty(saved.PotionId)) return slot;

        // Without a recipe both times stay null, so the slot comes back empty but keeps its lock
        // state.
        slot.Result = RecipeFor(saved.PotionId)?.Result;
        if (slot.Result != null) (slot.StartTime, slot.Deadline) = (saved.BrewingStarted, saved.BrewingFinished);
        else Log.Warning($"No recipe makes the saved brew '{saved.PotionId}' any more.");
        return slot;
    }

    private PotionRecipe? RecipeFor(string potionId) => _potionRecipeDatabase.GetAllContents().Find(recipe => recipe.Result.Id == potionId);
}
