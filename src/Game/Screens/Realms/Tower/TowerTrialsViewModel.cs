/*
 * Feeds the tower menu from a stream of models and turns its two buttons into callbacks that the
 * model carries. Once started, it stores each model that the service emits, and the change handler
 * then redraws the floor, the difficulty, the squad and both rows of foes. The view decides
 * nothing about the trial itself: numbers, tier colour and click actions come with the model.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.TowerTrials;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Realms;

/// <summary>The menu of the clock tower.</summary>
public sealed class TowerTrialsViewModel : AbstractViewModel<TowerTrialsModel>
{
    [Authored(Required = true)] private Label _floorText = null!;
    [Authored(Required = true)] private Label _powerLevelText = null!;
    [Authored(Required = true)] private Label _difficultyText = null!;

    /// <summary>How high the tower is.</summary>
    [Authored(Required = true)] private Label _heightText = null!;

    /// <summary>Holds the squad's cards. Members beyond the authored cards are not shown.</summary>
    [Authored(Required = true)] private SceneObject _playerSquadContainer = null!;

    /// <summary>Copied for each foe.</summary>
    [Authored(Required = true)] private AbstractViewModel<EnemyPanelModel> _enemyPortraitTemplate = null!;
    [Authored(Required = true)] private SceneObject _enemyFrontRowContainer = null!;
    [Authored(Required = true)] private SceneObject _enemyBackRowContainer = null!;
    [Authored(Required = true)] private Button _startButton = null!;
    [Authored(Required = true)] private Button _backButton = null!;

    [Inject] private readonly TowerTrialsService _towerTrialsService = null!;

    private readonly ViewList<TowerTrialsSquadMemberPanelModel> _squadViewModels = new();
    private readonly ViewList<EnemyPanelModel> _enemyFrontRowViewModels = new(), _enemyBackRowViewModels = new();

    protected override void OnStarted()
    {
        // Both selectors are static and take the action from the model handed to them, so no
        // particular model is captured here.
        OnClick(_startButton, static model => model.StartClicked);
        OnClick(_backButton, static model => model.BackClicked);
        Keep(_towerTrialsService.ObserveTowerTrialsMenuModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        // Everything below reads Model without a null check, so it has to stay behind this guard.
        if (!ShowOrHide()) return;
        _floorText.Text = $"{Model.CurrentFloor}";
        _powerLevelText.Text = $"{Model.FloorPowerLevel}";
        _difficultyText.Text = Model.Difficulty.TierName ?? "";
        // The power level wears the tier's colour too, so the number and the tier's name match.
        _powerLevelText.Colour = _difficultyText.Colour = Model.Difficulty.TierColour;
        _heightText.Text = $"of {Model.Floors}. No lift.";
        // No template is passed, since the squad's cards already stand in the container; the two
        // rows of foes below share one template but keep separate lists and containers.
        _squadViewModels.Show(Model.SquadMemberPanelModels, template: null, _playerSquadContainer);
        _enemyFrontRowViewModels.Show(Model.EnemyFrontRowPanelModels, _enemyPortraitTemplate, _enemyFrontRowContainer);
        _enemyBackRowViewModels.Show(Model.EnemyBackRowPanelModels, _enemyPortraitTemplate, _enemyBackRowContainer);
    }
}
