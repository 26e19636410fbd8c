/*
 * Drives the hand-brewing screen from the models that PotionCraftingService sends. Each new model
 * first cancels the work of the one before, then fills the widgets and lets the added ingredients
 * fall. When they have landed, the dropper calls back and the liquid takes the model's colour. The
 * complete button plays the closing animation before it reports to the model. Both of these late
 * steps carry the cancellation token of their model, so they do nothing once a newer model has
 * come.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Common.Streams;
using Talvik.Common.Tween;
using Talvik.Potions;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>Brewing by hand: the ingredients fall into the cauldron and turn the brew's colour.</summary>
public sealed class PotionCraftingMinigameScreenViewModel : AbstractViewModel<PotionCraftingMinigameScreenModel>
{
    [Authored(Required = true)] private Label _potionName = null!;

    /// <summary>The liquid, which takes the brew's colour.</summary>
    [Authored(Required = true)] private Image _potion = null!;
    [Authored] private TweenParameters _colourTween = new();

    /// <summary>Has the switch "Lit".</summary>
    [Authored(Required = true)] private TweenAnimator _burnerAnimator = null!;

    /// <summary>Played from the last click until the potion is bottled.</summary>
    [Authored] private AbstractTweener? _completedAnimation;

    /// <summary>Shown by that animation, and hidden again by every new model.</summary>
    [Authored] private SceneObject? _completeOverlay;
    [Authored(Required = true)] private PotionCraftingMinigameIngredientPoolViewModel _ingredients = null!;
    [Authored(Required = true)] private PotionIngredientDropper _ingredientDropper = null!;
    [Authored(Required = true)] private Button _burnerButton = null!;
    [Authored(Required = true)] private Button _completeButton = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;

    [Inject] private readonly PotionCraftingService _potionCraftingService = null!;

    /// <summary>Cancels the colour's run and the bottling, which belong to one model.</summary>
    private CancellationTokenSource? _modelWork;
    private bool _hasColour;

    protected override void OnStarted()
    {
        OnClick(_burnerButton, model => model.OnBurnerClicked);
        OnClick(_dismissButton, model => model.OnDismissClicked);
        // The token is read at the click, so it belongs to the model then on screen;
        // OnModelChanged has created its source by that time.
        OnClick(_completeButton, model => () => Complete(model, _modelWork!.Token).Detach());
        Keep(_potionCraftingService.ObserveCraftingMinigameModel().Subscribe(model => Model = model));
    }

    protected override void OnDestroyed() => ThreadingUtils.Stop(ref _modelWork);

    protected override void OnModelChanged()
    {
        var token = ThreadingUtils.Restart(ref _modelWork);
        _completedAnimation?.Rewind();
        _completeOverlay?.Active = false;
        // Survives from model to model but falls to false on null, so the next brew starts in its
        // own colour instead of fading from the last one.
        _hasColour &= Model != null;
        if (!ShowOrHide()) return;

        var colour = Model.PotionColour;
        _potionName.Text = Model.PotionName;
        _burnerAnimator.States.SetBool("Lit", Model.BurnerLit);
        _ingredients.Model = Model.Ingredients;
        // The callback captures this model's colour and token, because Model may have changed when
        // the icons land. With a quantity of 0 there is nothing to wait for and the colour turns
        // at once.
        _ingredientDropper.DropIngredient(Model.IngredientAdded, Model.NumIngredientsAdded, () => TurnColour(colour, token));
        _burnerButton.Interactable = !Model.BurnerLit;
        // An empty ingredient list counts as all used, so then the lit burner alone enables the
        // button.
        _completeButton.Interactable = Model.BurnerLit && Model.Ingredients.TrueForAll(ingredient => ingredient.Used);
    }

    private void TurnColour(Colour target, CancellationToken token)
    {
        if (token.IsCancellationRequested) return; // an ingredient of an earlier model has landed

        if (_hasColour) TweenUtils.TweenTask(_colourTween, Approach, null, token).Detach();
        else _potion.Colour = target;
        _hasColour = true;

        // Mixes from the colour now shown, not from a stored start, so the steps add up: parts of
        // 0.5 and 0.5 leave a quarter of the way, and part 1 lands on the target. The clamp holds
        // back a tween that overshoots.
        void Approach(float part) => _potion.Colour = Colour.Mix(_potion.Colour, target, Math.Clamp(part, 0, 1));
    }

    private async Task Complete(PotionCraftingMinigameScreenModel model, CancellationToken token)
    {
        // Stops a second click from starting a second bottling; the next model sets the button
        // anew.
        _completeButton.Interactable = false;
        if (_completedAnimation != null) await _completedAnimation.PlayTask();
        // A model that arrived during the animation has cancelled the token, and the old model's
        // callback is then dropped.
        if (!token.IsCancellationRequested) model.OnCompleted?.Invoke();
    }
}
