/*
 * Shows the squad rating, the pockets of the kit bag and the potions to choose from, as
 * PotionSelectionService sends them. Confirm and back go to the model's callbacks. A click on a
 * potion is handled by its own panel, and its outcome comes back through the service as a new
 * model that refills both lists.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Potions;
using Talvik.Screens.Heroes;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>Packing the kit bag for a run.</summary>
public sealed class EditPotionsScreenViewModel : AbstractViewModel<EditPotionsScreenModel>
{
    [Authored(Required = true)] private SquadRatingViewModel _squadRating = null!;
    [Authored(Required = true)] private PotionPanelViewModel _activePotionPrefab = null!;
    [Authored(Required = true)] private SceneObject _activePotionsLayout = null!;
    [Authored(Required = true)] private PotionSelectionPanelViewModel _potionSelectionPrefab = null!;
    [Authored(Required = true)] private SceneObject _potionsLayout = null!;
    [Authored(Required = true)] private SceneObject _noPotionsLayout = null!;
    [Authored(Required = true)] private Button _confirmButton = null!;
    [Authored(Required = true)] private Button _backButton = null!;

    [Inject] private readonly PotionSelectionService _potionSelectionService = null!;

    private readonly ViewList<PotionPanelModel> _spawnedActivePotionPanels = new();
    private readonly ViewList<PotionSelectionPanelModel> _spawnedPotionSelectionPanels = new();

    protected override void OnStarted()
    {
        OnClick(_confirmButton, model => model.OnConfirmClicked);
        OnClick(_backButton, model => model.OnBackClicked);
        Keep(_potionSelectionService.ObserveEditPotionsModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;

        _squadRating.Model = Model.SquadRating;
        _spawnedActivePotionPanels.Show(Model.ActivePotionPanels, _activePotionPrefab, _activePotionsLayout);
        // Has to pass the new models on within the same call: PotionSelectionPanelViewModel
        // compares its Model right after the click callback and shows a refusal if the equipped
        // state has not changed by then.
        _spawnedPotionSelectionPanels.Show(Model.PotionSelectionPanels, _potionSelectionPrefab, _potionsLayout);
        // The notice depends on the potions on offer, not on the pockets, which may all be empty
        // without it.
        _noPotionsLayout.Active = Model.PotionSelectionPanels.Count == 0;
    }
}
