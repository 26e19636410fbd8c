/*
 * Shows a crafting job with its rewards, costs and lock. CraftingScreenViewModel uses the class
 * twice, for the rows of its list and for the large panel, which is why the select button, the
 * frame and the animation are optional. Clicks go to the model's callbacks, while the selection
 * mark is set from outside through ShowSelected.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Crafting;
using Talvik.Inventory;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>A job of the bench: what it gives and what it takes.</summary>
public sealed class CraftingRecipeViewModel : AbstractViewModel<CraftingRecipeModel>
{
    [Authored(Required = true)] private ItemQuantityViewModel _rewardPrefab = null!;
    [Authored(Required = true)] private SceneObject _rewardContainer = null!;
    [Authored(Required = true)] private ItemCostViewModel _costPrefab = null!;
    [Authored(Required = true)] private SceneObject _costContainer = null!;
    [Authored(Required = true)] private SceneObject _lockedOverlay = null!;

    /// <summary>Shows the player level that unlocks the job.</summary>
    [Authored(Required = true)] private Label _lockedText = null!;
    [Authored(Required = true)] private Button _craftButton = null!;
    [Authored] private Button? _selectButton;

    /// <summary>Marks the job that the blueprint shows.</summary>
    [Authored] private SceneObject? _selectedFrame;

    /// <summary>Played when the job has been crafted.</summary>
    [Authored] private AbstractTweener? _craftedAnimation;

    private readonly ViewList<ItemQuantityModel> _spawnedRewardPrefabs = new();
    private readonly ViewList<ItemCostModel> _spawnedCostPrefabs = new();

    /// <summary>
    /// Called by the screen after it has filled the rows, since a job's own model is not asked
    /// whether it is selected. Does nothing where no frame is set.
    /// </summary>
    public void ShowSelected(bool selected) => _selectedFrame?.Active = selected;

    protected override void OnStarted()
    {
        // Joins two delegates that run in order, the crafting first and then the animation. If
        // CraftItem is null, the animation alone remains.
        OnClick(_craftButton, model => model.CraftItem + (() => _craftedAnimation?.Play()));
        OnClick(_selectButton, model => model.SelectRecipe);
    }

    protected override void OnModelChanged()
    {
        if (Model is not { } job) return;

        _spawnedRewardPrefabs.Show(job.Rewards, _rewardPrefab, _rewardContainer);
        _spawnedCostPrefabs.Show(job.Cost, _costPrefab, _costContainer);
        _lockedOverlay.Active = job.Locked;
        // Levels count from 0 in the model and from 1 on screen: 4 is shown as 5.
        _lockedText.Text = NumberTexts.Of(job.UnlockLevel + 1);
        // Each cost must be covered in full, and owning exactly the required amount is enough. A
        // job without costs needs only to be unlocked.
        _craftButton.Interactable = !job.Locked && job.Cost.TrueForAll(cost => cost.Owned >= cost.Required);
        _selectButton?.Enabled = !job.Locked;
    }
}
