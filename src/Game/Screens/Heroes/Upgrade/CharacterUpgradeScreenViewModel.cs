using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Counters;
using Talvik.Fight;
using Talvik.Hub;
using Talvik.Roster;
using Talvik.Screens.Widgets;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The page of one hero, on which they rise in level.</summary>
public sealed partial class CharacterUpgradeScreenViewModel : AbstractViewModel<CharacterUpgradeScreenModel>
{
    /// <summary>Shows the hero's level and role, colours the ground, and plays when the hero has grown.</summary>
    [Authored(Required = true)] private CharacterPanelViewModel _characterPanel = null!;
    [Authored(Required = true)] private FigurePodium _characterPosition = null!;

    /// <summary>The ring on the podium, which takes the rarity's colour with this alpha.</summary>
    [Authored(Required = true)] private Image _characterGlow = null!;
    [Authored(Min = 0, Max = 1)] private float _glowAlpha = 0.7f;
    [Authored(Required = true)] private Label _nameText = null!;

    /// <summary>Describes the hero, who speaks here on growing.</summary>
    [Authored(Required = true)] private Label _descriptionText = null!;

    /// <summary>Names the role.</summary>
    [Authored(Required = true)] private Label _classText = null!;

    /// <summary>Names the rarity, on a chip that takes its colour.</summary>
    [Authored(Required = true)] private Label _tier = null!;
    [Authored(Required = true)] private Image _tierBackground = null!;
    [Authored(Required = true)] private ElementIconViewModel _element = null!;
    [Authored(Required = true)] private CharacterStatViewModel _powerLevel = null!;
    [Authored] private StatDisplay[] _stats = [];
    [Authored(Required = true)] private AbilityInfoViewModel _abilityInfoPrefab = null!;
    [Authored(Required = true)] private SceneObject _abilityInfoLayout = null!;
    [Authored(Required = true)] private Button _elementButton = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;
    [Authored(Required = true)] private Button _previousButton = null!;
    [Authored(Required = true)] private Button _nextButton = null!;
    [Authored(Required = true)] private Button _skillTreeButton = null!;
    [Authored(Required = true)] private CtaViewModel _skillTreeCta = null!;

    /// <summary>Tells how the squad's chances rise with the hero, and that they do not while the hero stays at home.</summary>
    [Authored(Required = true)] private SquadRatingViewModel _squadRating = null!;
    [Authored(Required = true)] private SceneObject _staysHomeMarker = null!;

    /// <summary>Heard when the hero has grown.</summary>
    [Authored] private AudioDefinition? _upgradeSound;

    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly AudioService _audioService = null!;
    [Inject] private readonly PracticeService _practiceService = null!;
    [Inject] private readonly FrontendNavigationService _frontendNavigationService = null!;
    [Inject] private readonly SquadSelectionService _squadSelectionService = null!;
    [Inject] private readonly SkillTreeService _skillTreeService = null!;
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    private readonly ViewList<AbilityInfoModel> _spawnedAbilities = new();
    private CharacterUpgradeScreenModel? _shown;

    /// <summary>A skill was bought on the tree that covers the page.</summary>
    private bool _hasLearnt;

    /// <summary>What the hero last said about growing, while the page is theirs.</summary>
    private string? _remark;

    protected override void OnStarted()
    {
        OnClick(_elementButton, model => () => model.OnElementClicked?.Invoke(_elementButton.Rect));
        OnClick(_dismissButton, model => model.OnDismissClicked);
        OnClick(_rankUpButton, model => model.OnRankUpClicked);
        OnClick(_levelUpButton, model => model.OnLevelUpClicked);
        OnClick(_skillTreeButton, model => model.OnSkillTreeClicked);
        OnClick(_previousButton, model => model.OnPreviousClicked);
        OnClick(_nextButton, model => model.OnNextClicked);
        Keep(_characterService.ObserveUpgradeScreenModel().Subscribe(model => Model = model));
        Keep(_skillTreeService.ObserveNodeUnlocked().Subscribe(_ => _hasLearnt = true));
        Keep(_skillTreeService.SelectedSkillTree.Where(static hero => hero == null).Subscribe(_ => ShowOffSkill()));
        Keep(_frontendNavigationService.ObserveOpened().Subscribe(_ => Close()));
    }

    /// <summary>The page closes with the college: as long as it counts as open, the next scene's camera stays off.</summary>
    protected override void OnDestroyed() => Close();

    protected override void OnModelChanged()
    {
        var before = _shown;
        _shown = Model;
        if (!ShowOrHide()) return;
        var card = Model.Character;
        bool isSameHero = before?.Character.Name == card.Name;
        bool upgraded = isSameHero && (before!.Character.Rank < card.Rank || before.Character.Level < card.Level);
        _hasLearnt &= isSameHero;
        if (upgraded) _remark = _valueTrackerService.NextLine(Model.GrowthRemark);
        else if (!isSameHero) _remark = null;

        ShowHero(Model);
        _powerLevel.Show(card.PowerLevel, upgraded);
        StatDisplay.ShowAll(_stats, Model.Stats, upgraded);
        var abilities = Model.Abilities.FindAll(ability => !ability.IsForEarlyStops || _practiceService.HasUnderstood(BlowAnswer.Stop));
        _spawnedAbilities.Show(abilities, _abilityInfoPrefab, _abilityInfoLayout);
        ShowLevel(Model);
        ShowRank(Model);
        bool goesAlong = _squadSelectionService.ChosenSquad.Exists(member => member.Name == card.Name);
        (_squadRating.Object.Active, _staysHomeMarker.Active) = (goesAlong, !goesAlong);
        _squadRating.Model = _squadSelectionService.GetSquadRating();
        _previousButton.Object.Active = Model.OnPreviousClicked != null;
        _nextButton.Object.Active = Model.OnNextClicked != null;
        _skillTreeButton.Object.Active = Model.DisplaySkillTree;
        _skillTreeCta.Model = new CtaModel(Model.SkillPointsAvailable);
        if (upgraded) Celebrate();
        else _characterPanel.CancelUpgradeAnim();
    }

    /// <summary>Whoever comes back from the tree with a new skill shows it.</summary>
    private void ShowOffSkill()
    {
        if (!_hasLearnt || Model == null) return;
        _hasLearnt = false;
        _remark = _valueTrackerService.NextLine(Model.GrowthRemark);
        ShowHero(Model);
        Celebrate();
    }

    private void Close() => Model?.OnDismissClicked?.Invoke();

    private void ShowHero(CharacterUpgradeScreenModel model)
    {
        _characterPanel.Model = model.Character;
        _characterPosition.Show(model.CharacterPrefab);
        _characterGlow.Colour = model.RarityColour with { A = _glowAlpha };
        _nameText.Text = model.Character.Name;
        _descriptionText.Text = _remark ?? model.Description;
        _classText.Text = model.Character.Role.ToString();
        (_tier.Text, _tierBackground.Colour) = (model.RarityName, model.RarityColour);
        _element.Model = model.Character.Element;
    }

    private void Celebrate()
    {
        _characterPanel.PlayUpgradeAnim();
        _characterPosition.Cheer();
        _audioService.PlaySFX(_upgradeSound);
    }
}
