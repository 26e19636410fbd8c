using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.Player;
using Talvik.UI;

namespace Talvik.Screens.Hub;

/// <summary>The track of all player levels, with a marker where the player stands.</summary>
public sealed class PlayerLevelScreenViewModel : AbstractViewModel<PlayerLevelScreenModel>
{
    /// <summary>So many are seen whole above the one in the middle of the view, and as many below it.</summary>
    private const int LevelsBesideMiddle = 2;

    [Authored(Required = true)] private PlayerLevelEntryPoolViewModel _levels = null!;
    [Authored(Required = true)] private PaginatedScroller _levelScroller = null!;

    /// <summary>Fills the track from the first level to the last.</summary>
    [Authored(Required = true)] private Image _xpProgress = null!;

    /// <summary>The share of each step between two levels that lies behind their stars, and is skipped by the fill.</summary>
    [Authored(Min = 0, Max = 1)] private float _levelProgressPadding;

    /// <summary>The marker, which is anchored at the height of the fill.</summary>
    [Authored(Required = true)] private UiRect _xpTracker = null!;
    [Authored(Required = true)] private Label _currentXp = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;

    [Inject] private readonly IPlayerService _playerService = null!;

    /// <summary>The level in the middle of the view; none while the screen is closed.</summary>
    private int? _middle;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => model.OnDismissClicked);
        Keep(_playerService.ObservePlaverLevelScreenModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide())
        {
            _middle = null;
            return;
        }
        _levels.Model = Model.Levels;
        float step = Model.NextLevelProgress > 0 ? _levelProgressPadding / 2 + Model.NextLevelProgress * (1 - _levelProgressPadding) : 0;
        float fill = (Model.CurrentLevel + step) / Math.Max(1, Model.Levels.Count - 1);
        _xpProgress.FillAmount = fill;
        _xpTracker.AnchorMin = _xpTracker.AnchorMin with { Y = fill };
        _xpTracker.AnchorMax = _xpTracker.AnchorMax with { Y = fill };
        _currentXp.Text = NumberTexts.Of(Model.CurrentXp);

        ShowWhatWaits(Model);
    }

    /// <summary>A list that moved after each claim would put another row under the next click: it waits until nothing in view is left.</summary>
    private void ShowWhatWaits(PlayerLevelScreenModel model)
    {
        // The hero stands on the marker, and needs the space of two levels above it. As much is seen below the middle.
        int inView = Math.Min(model.CurrentLevel + 1, model.Levels.Count - 1);
        int toClaim = model.Levels.FindIndex(static level => level is { MinorRewards.Count: > 0, Unlocked: true, Claimed: false });
        if (_middle is { } middle && (toClaim <= 0 || Math.Abs(toClaim - middle) <= LevelsBesideMiddle)) return;
        _middle = toClaim > 0 ? Math.Min(toClaim + LevelsBesideMiddle, inView) : inView;
        _levelScroller.SnapTo(_levels.GetSpawnedChildByIndex(_middle.Value)?.Transform as UiRect, instant: false);
    }
}
