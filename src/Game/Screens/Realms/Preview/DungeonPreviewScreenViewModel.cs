/*
 * Fills the preview of a realm from the one model that LevelEntryService streams. OnStarted wires
 * the buttons and subscribes, and each model that arrives goes through OnModelChanged, which hides
 * the view or spreads the model over the realm's page, the foes, the squad and the two loadout
 * buttons. The view decides little itself: clicks run handlers that the model carries. The
 * slide-in has a stream of its own, so a new model alone does not start it. Disabling the view
 * reports back to the service.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Common.Objects;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Screens.Heroes;
using Talvik.Screens.Widgets;
using Talvik.Squad;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Realms;

/// <summary>The album before a run: the realm on the left page, the squad and what it takes along on the right.</summary>
public sealed class DungeonPreviewScreenViewModel : AbstractViewModel<DungeonPreviewScreenModel>
{
    [Authored(Required = true)] private Label _dungeonName = null!;
    [Authored(Required = true)] private Label _evolutionLevel = null!;
    [Authored(Required = true)] private Label _questText = null!;

    /// <summary>Played once for each new realm level.</summary>
    [Authored] private AbstractTweener? _levelUpAnimation;
    [Authored(Required = true)] private Image _background = null!;

    /// <summary>The picture of a world that has none.</summary>
    [Authored] private Sprite? _defaultBackground;
    [Authored(Required = true)] private DungeonBranchThemePoolViewModel _branchThemes = null!;
    [Authored(Required = true)] private Label _bossName = null!;
    [Authored(Required = true)] private EnemyPanelViewModel _bossPanel = null!;
    [Authored(Required = true)] private ElementIconPoolViewModel _enemyElements = null!;

    /// <summary>Foes beyond these portraits are seen only in the line-up.</summary>
    [Authored(Required = true)] private EnemyPanelViewModel[] _enemyPanels = [];

    /// <summary>Counts those foes.</summary>
    [Authored(Required = true)] private Label _moreEnemiesText = null!;
    [Authored(Required = true)] private SquadRatingViewModel _squadRating = null!;
    [Authored(Required = true)] private SquadMemberPanelViewModel _squadMemberPrefab = null!;
    [Authored(Required = true)] private SceneObject _squadMemberLayout = null!;
    [Authored(Required = true)] private CtaViewModel _editSquadCta = null!;
    [Authored(Required = true)] private CtaViewModel _questCta = null!;
    [Authored(Required = true)] private LoadoutButton _summon = null!;
    [Authored(Required = true)] private LoadoutButton _potion = null!;

    [Authored(Required = true)] private Button _confirmButton = null!;
    [Authored] private Button? _backgroundButton;
    [Authored(Required = true)] private Button _dismissButton = null!;
    [Authored(Required = true)] private Button _editSquadButton = null!;
    [Authored(Required = true)] private Button _elementsButton = null!;
    [Authored(Required = true)] private Button _viewEnemiesButton = null!;
    [Authored(Required = true)] private Button _questsButton = null!;

    /// <summary>Slides in when the preview is opened, as its pivot goes from the starting height to 0.</summary>
    [Authored(Required = true)] private UiRect _panelTransform = null!;
    [Authored] private float _startingPivot = 1.3f;
    [Authored(Required = true)] private TweenParameters _introAnimParams = null!;

    /// <summary>
    /// Stands in for a summon whose element has no colour.
    /// </summary>
    [Inject("noElement")] private readonly Colour _noElementColour;
    [Inject] private readonly LevelEntryService _levelEntryService = null!;

    /// <summary>
    /// Kept from one model to the next, so that each Show works on the same list of panels.
    /// </summary>
    private readonly ViewList<SquadMemberPanelModel> _spawnedSquadPanels = new();

    protected override void OnStarted()
    {
        // Each lambda picks its handler out of the model instead of holding one, as the stream
        // that brings the models is subscribed only further down.
        OnClick(_confirmButton, model => model.OnConfirmClicked);
        OnClick(_backgroundButton, model => model.OnDismissClicked);
        OnClick(_dismissButton, model => model.OnDismissClicked);
        OnClick(_editSquadButton, model => model.OnEditSquadClicked);
        OnClick(_elementsButton, model => model.OnElementsClicked);
        OnClick(_viewEnemiesButton, model => model.OnViewEnemiesClicked);
        OnClick(_questsButton, model => model.OnQuestsClicked);
        OnClick(_summon.Button, model => model.OnSelectSummonClicked);
        OnClick(_potion.Button, model => model.OnSelectPotionsClicked);
        Keep(_levelEntryService.ObserveDungeonPreviewModel().Subscribe(model => Model = model));
        // Nobody waits for the slide: it is detached and runs beside whatever the models change.
        Keep(_levelEntryService.ObserveAnimateDungeonPreview().Subscribe(_ => SlideIn().Detach()));
    }

    /// <summary>
    /// Reached also when the view goes away by other means than the dismiss button, so the service
    /// hears of it either way.
    /// </summary>
    protected override void OnDisabled() => _levelEntryService.HideDungeonPreview();

    protected override void OnModelChanged()
    {
        // Has to come first: everything below uses Model without a null check.
        if (!ShowOrHide()) return;
        ShowRealm(Model);
        ShowFoes(Model);
        _squadRating.Model = Model.SquadRating;
        _spawnedSquadPanels.Show(Model.SquadPanels, _squadMemberPrefab, _squadMemberLayout);
        _editSquadCta.Model = Model.EditSquadCta;
        // No counts are passed for a summon, so both stay 0 and LoadoutButton hides its count.
        _summon.Show(Model.HasSummons, Model.CurrentSummon, Model.CurrentSummonName,
            Model.CurrentSummonElement.Colour ?? _noElementColour, Model.SummonCta);
        // With 2 taken along and 5 owned the button reads "2 of 5"; with 2 and 2 it reads "x2".
        _potion.Show(Model.HasPotions, Model.CurrentPotion, Model.CurrentPotionName, Model.CurrentPotionColour, Model.PotionCta,
            Model.CurrentPotionCount, Model.CurrentPotionsOwned);
        // One filled slot is enough to set out. A list that is empty, or has only empty slots,
        // leaves the button without effect.
        _confirmButton.Interactable = Model.SquadPanels.Exists(static slot => !slot.IsEmpty);
    }

    /// <summary>
    /// Only the pivot's height moves, while its x stays at 0.5. As the task is detached,
    /// this.Exists is handed over for the tween to ask whether the view is still there.
    /// </summary>
    private Task SlideIn() =>
        TweenUtils.TweenTask(_introAnimParams, _startingPivot, 0, height => _panelTransform.Pivot = new Vector2(0.5f, height), this.Exists);

    private void ShowRealm(DungeonPreviewScreenModel model)
    {
        _dungeonName.Text = model.DungeonName;
        _dungeonName.SetGradient(model.NameGradientTop, model.NameGradientBottom);
        // The model counts levels from 0 and the player from 1, so level 0 is shown as 1.
        _evolutionLevel.Text = NumberTexts.Of(model.EvolutionLevel + 1);
        _questText.Text = model.QuestObjective ?? "All quests handed in";
        _questCta.Model = model.QuestCta;
        _background.Sprite = model.RealmBackground ?? _defaultBackground;
        _branchThemes.Model = model.DungeonBranchThemes;
        // Seen 2 and now at 3, the level-up plays; seen 3 and at 3, the method ends here. Whatever
        // has to be shown for every realm must therefore stand above this line.
        if (model.LastSeenEvolutionLevel >= model.EvolutionLevel) return;
        _levelUpAnimation?.Play();
        // Reports on the next frame, not at the end of the animation. Model is read again at that
        // time, since another one, or none, may have taken its place.
        Keep(Observable.NextFrame().Subscribe(_ => Model?.OnLevelUpAnimFinished?.Invoke()));
    }

    private void ShowFoes(DungeonPreviewScreenModel model)
    {
        _bossPanel.Object.Active = model.HasBoss;
        _bossPanel.Model = model.Boss;
        _bossName.Text = model.BossName;
        _enemyElements.Model = model.EnemyElements;
        // The portraits are a fixed set and are not spawned. With 3 of them and 2 foes, the third
        // is switched off and ElementAtOrDefault gives it no model instead of failing beyond the
        // end of the list.
        foreach (var (index, panel) in _enemyPanels.Index())
        {
            panel.Object.Active = index < model.Enemies.Count;
            panel.Model = model.Enemies.ElementAtOrDefault(index);
        }
        _moreEnemiesText.Text = $"+{model.Enemies.Count - _enemyPanels.Length}";
        // With 3 portraits, 5 foes give "+2" and the button, while 3 foes fit and the button goes.
        _viewEnemiesButton.Object.Active = model.Enemies.Count > _enemyPanels.Length;
    }
}
