using System.Collections;
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Hints;
using Talvik.Rewards;
using Talvik.Screens.Story;
using Talvik.UI;

namespace Talvik.Screens.Rewards;

/// <summary>All that an award has brought: a tile for each thing, and the experience. After a lost run there are hints too.</summary>
public sealed class RewardSummaryScreenViewModel : RewardScreenViewModel<RewardSummaryModel>
{
    [Authored(Required = true)] private Label _title = null!;

    /// <summary>What the player has done for it.</summary>
    [Authored(Required = true)] private Label _reason = null!;

    /// <summary>The same below the greatest thing.</summary>
    [Authored(Required = true)] private Label _reasonBeside = null!;

    /// <summary>Leaves for the page of a hero who can grow now.</summary>
    [Authored(Required = true)] private Button _growButton = null!;
    [Authored(Required = true)] private Label _growText = null!;

    /// <summary>The tape behind the title.</summary>
    [Authored(Required = true)] private Image _titleTape = null!;
    [Authored] private Sprite? _clearedTape;
    [Authored] private Sprite? _failedTape;
    [Authored(Required = true)] private Image _background = null!;
    [Authored] private Colour _clearedColour = Colour.White;

    /// <summary>The background's colour after a lost run.</summary>
    [Authored] private Colour _failedColour = Colour.White;

    /// <summary>Confetti and the like; hidden after a lost run. Whoever waves gives up their place to the greatest thing.</summary>
    [Authored] private SceneObject[] _celebration = [], _figures = [];
    [Authored(Required = true)] private RewardItemViewModel _itemPrefab = null!;
    [Authored(Required = true)] private SceneObject _itemContainer = null!;
    [Authored(Required = true)] private TileShelf _shelf = null!;

    /// <summary>Shows what counts most of a long list. The rest of the page leaves it so many units at the left.</summary>
    [Authored(Required = true)] private RewardItemViewModel _greatest = null!;
    [Authored(Required = true)] private SceneObject _greatestPlace = null!;
    [Authored] private UiRect[] _besideGreatest = [];
    [Authored] private float _greatestWidth = 380;

    /// <summary>Seconds for which it is alone.</summary>
    [Authored] private float _greatestAlone = 0.7f;

    /// <summary>Plain items beside the greatest thing: only how many of each.</summary>
    [Authored(Required = true)] private SmallChangeViewModel _changePrefab = null!;
    [Authored(Required = true)] private SceneObject _changeContainer = null!;

    /// <summary>As many find room.</summary>
    [Authored] private int _mostChange = 8;

    [Authored(Required = true)] private PlayerXpRewardViewModel _xpReward = null!;

    /// <summary>Shown after a lost run.</summary>
    [Authored(Required = true)] private SceneObject _hintPanel = null!;
    [Authored(Required = true)] private HintViewModel _hintPrefab = null!;
    [Authored(Required = true)] private SceneObject _hintContainer = null!;

    private readonly ViewList<RewardItemModel> _tiles = new(), _change = new();
    private readonly ViewList<HintModel> _hints = new();
    private Routine? _entrance;

    protected override void OnStarted()
    {
        base.OnStarted();
        OnClick(_growButton, static model => model.GrowClicked + model.DismissClicked);
    }

    protected override Observable<RewardSummaryModel?> Models(RewardService rewards) => rewards.ObserveRewardsModel();

    protected override void Show(RewardSummaryModel model)
    {
        _title.Text = model.Cleared ? "Rewards" : "Time to Regroup";
        (_background.Colour, _titleTape.Sprite) = model.Cleared ? (_clearedColour, _clearedTape) : (_failedColour, _failedTape);
        foreach (var part in _celebration) part.Active = model.Cleared;
        foreach (var figure in _figures) figure.Active = model.Cleared && model.Greatest == null;
        _hintPanel.Active = !model.Cleared;
        ShowRewards(model);
        _reason.ShowUnlessEmpty(model.Greatest == null ? model.Reason : null);
        _reasonBeside.ShowUnlessEmpty(model.Greatest == null ? null : model.Reason);
        _growButton.Object.Active = model.GrowText.Length > 0;
        _growText.Text = model.GrowText;
        if (!model.Cleared) _hints.Show(model.Hints, _hintPrefab, _hintContainer);
        _xpReward.Model = model.XpReward;
    }

    private void ShowRewards(RewardSummaryModel model)
    {
        bool hasGreatest = model.Greatest != null;
        var others = model.Rewards.FindAll(tile => tile != model.Greatest);
        var items = others.Where(static tile => tile is { Layout: RewardItemModel.RewardLayout.Item, Quantity: > 0 });
        List<RewardItemModel> change = hasGreatest ? [.. items.OrderBy(static tile => tile.Worth).Take(_mostChange)] : [];
        if (change.Count == others.Count || !_shelf.HasOneRowFor(others.Count - change.Count, _greatestWidth)) change.Clear();
        others.RemoveAll(change.Contains);
        _greatestPlace.Active = hasGreatest;
        _greatest.Model = model.Greatest;
        float indent = hasGreatest ? _greatestWidth : 0;
        foreach (var part in _besideGreatest) part.AnchoredPosition = part.AnchoredPosition with { X = indent / 2 };
        _shelf.Arrange(others.Count, isNarrow: !model.Cleared, isLow: model.Cleared && model.XpReward == null && change.Count == 0, indent);
        _entrance?.Stop();
        _tiles.Show(hasGreatest ? [] : others, _itemPrefab, _itemContainer);
        _change.Show([], _changePrefab, _changeContainer);
        if (hasGreatest) _entrance = Run(ShowLater(others, change));
    }

    private IEnumerator ShowLater(List<RewardItemModel> others, List<RewardItemModel> change)
    {
        yield return new Pause(_greatestAlone, scaled: false);
        _tiles.Show(others, _itemPrefab, _itemContainer);
        _change.Show(change, _changePrefab, _changeContainer);
    }
}
