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

    /// <summary>Confetti and the like; hidden after a lost run.</summary>
    [Authored] private SceneObject[] _celebration = [];

    /// <summary>Waves, unless the button that leads to a hero's page stands there.</summary>
    [Authored(Required = true)] private SceneObject _waver = null!;
    [Authored(Required = true)] private RewardItemViewModel _itemPrefab = null!;
    [Authored(Required = true)] private SceneObject _itemContainer = null!;
    [Authored(Required = true)] private TileShelf _shelf = null!;

    /// <summary>The lesser things of a long list: only how many of each. They come when its greatest thing has been seen.</summary>
    [Authored(Required = true)] private SmallChangeViewModel _changePrefab = null!;
    [Authored(Required = true)] private SceneObject _changeContainer = null!;
    [Authored] private float _changeDelay = 0.7f;

    /// <summary>As many find room.</summary>
    [Authored] private int _mostChange = 10;

    /// <summary>Above small change the player looks at so many tiles, unless there is more news.</summary>
    [Authored] private int _mostTiles = 3;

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
        _waver.Active = model.Cleared && model.GrowText.Length == 0;
        _hintPanel.Active = !model.Cleared;
        ShowRewards(model);
        _reason.ShowUnlessEmpty(model.Reason);
        _growButton.Object.Active = model.GrowText.Length > 0;
        _growText.Text = model.GrowText;
        if (!model.Cleared) _hints.Show(model.Hints, _hintPrefab, _hintContainer);
        _xpReward.Model = model.XpReward;
    }

    private static bool IsPlain(RewardItemModel tile) => tile is { Layout: RewardItemModel.RewardLayout.Item, Quantity: > 0 };

    private void ShowRewards(RewardSummaryModel model)
    {
        var best = model.Rewards.Where(static tile => tile.IsGreatest || !IsPlain(tile))
            .OrderByDescending(static tile => tile.IsGreatest).ThenByDescending(static tile => tile.Worth).Take(_mostTiles);
        List<RewardItemModel> change = !model.Rewards.Exists(static tile => tile.IsGreatest) ? []
            : [.. model.Rewards.Except(best)
                .Where(static tile => IsPlain(tile) || tile is { Layout: RewardItemModel.RewardLayout.Character, IsNews: false })
                .OrderBy(static tile => tile.Worth).Take(_mostChange).OrderByDescending(static tile => tile.Worth)];
        var tiles = model.Rewards.FindAll(tile => !change.Contains(tile));
        if (change.Count > 0 && !_shelf.HasOneRowFor(tiles.Count)) (change, tiles) = ([], model.Rewards);
        _shelf.Arrange(tiles.Count, isNarrow: !model.Cleared, isLow: model.Cleared && model.XpReward == null, hasChange: change.Count > 0,
            hasReason: model.Reason.Length > 0);
        _tiles.Show(tiles, _itemPrefab, _itemContainer);
        _entrance?.Stop();
        _change.Show([], _changePrefab, _changeContainer);
        if (change.Count > 0) _entrance = Run(ShowLater(change));
    }

    private IEnumerator ShowLater(List<RewardItemModel> change)
    {
        yield return new Pause(_changeDelay, scaled: false);
        _change.Show(change, _changePrefab, _changeContainer);
    }
}
