using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>What the next rank lets a hero learn, and two report cards: the hero now, and one rank higher.</summary>
public sealed class RankUpScreenViewModel : AbstractViewModel<RankUpScreenModel>
{
    [Authored(Required = true)] private RankVisuals _currentRank = null!;
    [Authored(Required = true)] private RankVisuals _nextRank = null!;

    /// <summary>Comes first, since nobody works for a few points of health.</summary>
    [Authored(Required = true)] private SceneObject _lesson = null!;
    [Authored(Required = true)] private SkillTreeNodeViewModel _lessonSign = null!;
    [Authored(Required = true)] private Label _lessonCaption = null!, _lessonName = null!, _lessonText = null!;

    /// <summary>Shows the hero on the token, and colours the ground.</summary>
    [Authored] private CharacterPanelViewModel? _token;

    /// <summary>Says what the bar is, or whom else the step costs theirs.</summary>
    [Authored(Required = true)] private Label _caption = null!;
    [Authored(Required = true)] private Label _tokenText = null!;
    [Authored(Required = true)] private Image _tokenProgressBar = null!;

    /// <summary>The tokens together with the items that stand in for the missing ones.</summary>
    [Authored(Required = true)] private Image _alternativeTokenProgressBar = null!;

    /// <summary>Says how many of those items the rank takes, and how many the player holds. Where it takes none they are nobody's business.</summary>
    [Authored(Required = true)] private SceneObject _alternativeTokenContainer = null!;
    [Authored(Required = true)] private Label _alternativeTokenText = null!, _alternativeTokenCost = null!;
    [Authored(Required = true)] private Image _alternativeTokenImage = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;
    [Authored(Required = true)] private Button _rankUpButton = null!;

    [Inject] private readonly CharacterService _characterService = null!;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => model.OnDismissClicked);
        OnClick(_rankUpButton, model => model.OnRankUpClicked);
        Keep(_characterService.ObserveRankUpScreenModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _currentRank.Show(Model.CurrentRank);
        _nextRank.Show(Model.NextRank);
        _token?.Model = Model.CurrentRank.Character;
        ShowLesson(Model);
        _caption.Text = Model.Waiting switch
        {
            [] => "Tokens for the next rank",
            [var one] => $"{one} wants these diplomas, too",
            [var one, var other] => $"{one} and {other} want these diplomas, too",
            _ => $"{Model.Waiting.Count} others want these diplomas, too",
        };
        _tokenText.Text = $"{Model.Tokens}/{Model.NextRankCost}";
        _tokenProgressBar.FillAmount = TokenProgress.Share(Model.Tokens, Model.NextRankCost);

        int held = Model.TokenAlternatives?.Quantity ?? 0;
        int taken = Math.Min(held, Math.Max(0, Model.NextRankCost - Model.Tokens));
        _alternativeTokenContainer.Active = taken > 0;
        _alternativeTokenCost.Text = $"+ {taken} of your";
        _alternativeTokenText.Text = NumberTexts.Of(held);
        _alternativeTokenImage.Sprite = Model.TokenAlternatives?.Icon;
        _alternativeTokenProgressBar.FillAmount = TokenProgress.Share(Model.Tokens + held, Model.NextRankCost);
        _rankUpButton.Interactable = Model.CanRankUp;
    }

    private void ShowLesson(RankUpScreenModel model)
    {
        _lesson.Active = model.Lesson != null;
        if (model.Lesson is not { } lesson) return;
        _lessonSign.Model = lesson.NodeModel;
        _lessonCaption.Text = $"{model.CurrentRank.Character.Name} can then {(lesson.NodeModel.Level > 0 ? "get better at" : "learn")}";
        _lessonName.Text = lesson.NodeName;
        _lessonText.Text = lesson.NodeDescription;
    }

    /// <summary>One report card.</summary>
    public sealed class RankVisuals
    {
        [Authored(Required = true)] public CharacterPanelViewModel Character = null!;
        [Authored(Required = true)] public Label PowerLevel = null!;
        public StatDisplay[] Stats = [];
        [Authored(Required = true)] public Label LevelCap = null!;
        [Authored(Required = true)] public CharacterStatViewModel SkillPoints = null!;

        public void Show(RankStats rank)
        {
            Character.Model = rank.Character;
            PowerLevel.Text = $"Power: {rank.PowerLevel}";
            StatDisplay.ShowAll(Stats, rank.Stats, canAnimate: false);
            LevelCap.Text = $"Max Level: {rank.LevelCap + 1}";
            SkillPoints.Show(rank.SkillPoints, canAnimate: false);
        }
    }
}
