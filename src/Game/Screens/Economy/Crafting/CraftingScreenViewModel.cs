/*
 * Lists the crafting jobs that CraftingService sends and shows the selected one in a larger panel.
 * Each new model refills the rows, then marks the selected row, then hands the same job to the
 * panel, so that row and panel act on one model.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Crafting;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>The crafting bench: all jobs in a list, and the chosen one as a blueprint.</summary>
public sealed class CraftingScreenViewModel : AbstractViewModel<CraftingScreenModel>
{
    [Authored(Required = true)] private CraftingRecipeViewModel _recipePrefab = null!;
    [Authored(Required = true)] private SceneObject _recipeContainer = null!;

    /// <summary>The blueprint.</summary>
    [Authored(Required = true)] private CraftingRecipeViewModel _craftingPanel = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;

    [Inject] private readonly CraftingService _craftingService = null!;

    private readonly ViewList<CraftingRecipeModel> _spawnedRecipes = new();

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => model.DismissClicked);
        Keep(_craftingService.ObserveCraftingScreenModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;

        _spawnedRecipes.Show(Model.Recipes, _recipePrefab, _recipeContainer);
        // Runs after Show, which gives the rows their models. The cast holds because the rows are
        // made from _recipePrefab; a row is marked when its model equals the selected one.
        foreach (var row in _spawnedRecipes.Views) ((CraftingRecipeViewModel)row).ShowSelected(row.Model == Model.SelectedRecipe);
        _craftingPanel.Model = Model.SelectedRecipe;
    }
}
