/*
 * Draws the potion lab from one model that PotionCraftingService streams, and hands the player's
 * clicks back to the handlers which that model carries. OnModelChanged fills the pools of burners
 * and recipe buttons, decides which hints are visible, and calls ShowPage when a recipe is
 * selected. Whether a burner is free is worked out once and passed on, because both the title and
 * the brew button depend on it. The class keeps no state of its own between models.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Common.Text;
using Talvik.Potions;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>The potion lab: burners, recipes, and the page of the chosen recipe.</summary>
public sealed class PotionCraftingScreenViewModel : AbstractViewModel<PotionCraftingScreenModel>
{
    [Authored(Required = true)] private PotionCraftingSlotPoolViewModel _potionCraftingSlotPool = null!;
    [Authored(Required = true)] private PotionRecipeButtonPoolViewModel _potionRecipeButtonPool = null!;
    [Authored(Required = true)] private SceneObject _noRecipesLayout = null!;

    /// <summary>Says where further recipes are. Without any recipe another text does.</summary>
    [Authored(Required = true)] private SceneObject _moreRecipes = null!;

    /// <summary>Asks the player to choose while a burner is free.</summary>
    [Authored(Required = true)] private Label _scrollerTitleLabel = null!;
    [Authored(Required = true)] private Button _backButton = null!;

    /// <summary>The page of the chosen recipe, with all that follows.</summary>
    [Authored(Required = true)] private SceneObject _potionInfoPanel = null!;
    [Authored(Required = true)] private PotionIngredientPoolViewModel _potionIngredientPool = null!;
    [Authored(Required = true)] private Image _potionInfoIcon = null!;

    /// <summary>Lies behind the icon in the colour of the potion's type.</summary>
    [Authored(Required = true)] private Image _potionInfoGround = null!;
    [Authored(Required = true)] private Label _potionInfoName = null!;
    [Authored(Required = true)] private Label _potionInfoDescription = null!;
    [Authored(Required = true)] private Label _potionInfoRarity = null!;
    [Authored(Required = true)] private Image _potionInfoCategoryIcon = null!;
    [Authored(Required = true)] private Label _potionInfoCategoryName = null!;
    [Authored(Required = true)] private Label _potionInfoCoinsRequirement = null!;

    /// <summary>Colour of the coins' number while the player has too few.</summary>
    [Authored] private Colour _tooFewCoinsColour = Colour.White;
    [Authored(Required = true)] private Label _potionBrewTimeLabel = null!;
    [Authored(Required = true)] private Label _brewPotionButtonText = null!;

    /// <summary>The button's second line, which names what the player lacks.</summary>
    [Authored(Required = true)] private Label _brewPotionButtonReason = null!;
    [Authored(Required = true)] private Button _brewPotionButton = null!;
    [Authored(Required = true)] private Button _potionInfoButton = null!;
    [Authored(Required = true)] private Button _unselectPotionButton = null!;

    [Inject] private readonly PotionCraftingService _potionCraftingService = null!;

    protected override void OnStarted()
    {
        // The inner lambda reads the handler only when it runs, and a handler that is null makes
        // the click do nothing. The three buttons below work alike.
        OnClick(_brewPotionButton, model => () => model.OnBrewClicked?.Invoke());
        OnClick(_potionInfoButton, model => () => model.OnPotionInfoClicked?.Invoke());
        OnClick(_unselectPotionButton, model => () => model.OnUnselectPotionClicked?.Invoke());
        OnClick(_backButton, model => () => model.OnBackClicked?.Invoke());
        Keep(_potionCraftingService.CreatePotionCraftingScreenModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;

        // A burner is free when it is unlocked and has no finishing time. One whose brew is done
        // but still carries its time counts as taken: with one locked burner and one finished
        // brew, the result is false.
        bool hasFreeSlot = Model.CraftingSlots.Exists(slot => !slot.Locked && slot.BrewingFinished == null);
        _potionCraftingSlotPool.Model = Model.CraftingSlots;
        _potionRecipeButtonPool.Model = Model.RecipeButtons;
        _noRecipesLayout.Active = Model.RecipeButtons.Count == 0;
        // Needs at least one recipe, so this hint and the layout for an empty shelf are not shown
        // together.
        _moreRecipes.Active = Model.LacksRecipes && Model.RecipeButtons.Count > 0;
        _potionInfoPanel.Active = Model.SelectedPotion != null;
        _scrollerTitleLabel.Text = Model.SelectedPotion == null && hasFreeSlot ? "Select a potion" : "";
        // Without a selection the page keeps its former contents, which stay out of sight because
        // the panel was switched off above.
        if (Model.SelectedPotion is { } potion) ShowPage(potion, hasFreeSlot);
    }

    private void ShowPage(PotionInfo potion, bool hasFreeSlot)
    {
        bool hasCoins = potion.CurrentCoins >= potion.CoinsRequired;
        // Names one lack at a time: the first ingredient in list order that falls short, and coins
        // only when no ingredient does. With 1 of 3 herbs and 20 of 50 coins it gives the herb's
        // name; once there are 3 herbs it gives "Coins". Holding exactly the required amount is
        // enough, and null means that nothing is lacking.
        string? lacking = potion.IngredientRequirements.Find(item => item.CurrentQuantity < item.RequiredQuantity)?.Name
            ?? (hasCoins ? null : "Coins");
        _potionIngredientPool.Model = potion.IngredientRequirements;
        (_potionInfoIcon.Sprite, _potionInfoName.Text, _potionInfoRarity.Text) = (potion.Icon, potion.Name, potion.Rarity);
        (_potionInfoDescription.Text, _potionInfoGround.Colour) = (potion.Description, potion.TypeColour);
        (_potionInfoCategoryIcon.Sprite, _potionInfoCategoryName.Text) = (potion.CategoryIcon, potion.CategoryName);
        _potionInfoCoinsRequirement.Text = NumberTexts.Of(potion.CoinsRequired);
        _potionInfoCoinsRequirement.Colour = hasCoins ? Colour.White : _tooFewCoinsColour;
        _potionBrewTimeLabel.Text = TimerLabel.FormatTimeSpan(potion.BrewingTime);
        _brewPotionButtonText.Text = hasFreeSlot ? "Brew" : "No slots available";
        // When nothing is lacking this text has no name in it, so the next line has to hide the
        // label.
        _brewPotionButtonReason.Text = lacking + " missing";
        // With no free burner the button's main text already gives the reason, so the lack is left
        // unsaid.
        _brewPotionButtonReason.Object.Active = hasFreeSlot && lacking != null;
        // Uses the same two conditions as the texts above; change them together, or the button
        // will contradict its own label.
        _brewPotionButton.Interactable = hasFreeSlot && lacking == null;
    }
}
