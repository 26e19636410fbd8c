/*
 * Draws one row of the level track from a PlayerLevelEntryModel. The pool of the level screen
 * gives each level a row of its own, and each new model makes OnModelChanged write the whole row
 * again, so nothing is remembered between models. An icon for the major reward decides which of
 * two cards is shown, and the unlocked and claimed flags then choose tints, overlays and whether
 * the button is there. The button is wired once in OnStarted and takes its action from the model.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Text;
using Talvik.Player;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Hub;

/// <summary>One level of the track. It shows what the level unlocks, or else its items.</summary>
public sealed class PlayerLevelEntryViewModel : AbstractViewModel<PlayerLevelEntryModel>
{
    [Authored(Required = true)] private Label _levelText = null!;
    [Authored(Required = true)] private Label _xpText = null!;

    /// <summary>The star behind the level's number, and its tints.</summary>
    [Authored(Required = true)] private Image _xpBadge = null!;
    [Authored] private Colour _badgeLockedColour = Colour.White;
    [Authored] private Colour _badgeunlockedColour = Colour.White;

    /// <summary>The card with the level's items, and its tints.</summary>
    [Authored(Required = true)] private SceneObject _minorRewardsLayout = null!;
    [Authored(Required = true)] private Image _minorRewardsBackground = null!;
    [Authored] private Colour _minorRewardsLockedColour = Colour.White;
    [Authored] private Colour _minorRewardsUnlockedColour = Colour.White;
    [Authored(Required = true)] private ItemQuantityPoolViewModel _minorRewards = null!;

    /// <summary>Shows the level's items on the card with what it unlocks.</summary>
    [Authored] private ItemQuantityPoolViewModel? _minorRewardsBesideMajor;

    /// <summary>The card with what the level unlocks, and its tints.</summary>
    [Authored(Required = true)] private SceneObject _majorRewardsLayout = null!;
    [Authored(Required = true)] private Image _majorRewardsBackground = null!;
    [Authored] private Colour _majorRewardsLockedColour = Colour.White;
    [Authored] private Colour _majorRewardsUnlockedColour = Colour.White;
    [Authored(Required = true)] private Image _majorRewardsIcon = null!;
    [Authored(Required = true)] private Label _majorRewardsName = null!;
    [Authored(Required = true)] private Label _majorRewardsDescription = null!;
    [Authored(Required = true)] private SceneObject _lockedOverlay = null!;
    [Authored] private SceneObject? _unlockedOverlay;
    [Authored(Required = true)] private SceneObject _claimedOverlay = null!;

    /// <summary>Claims the level's items.</summary>
    [Authored(Required = true)] private Button _button = null!;

    protected override void OnStarted() => OnClick(_button, model => model.OnClicked);

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        // LevelIndex counts from 0 while players count from 1, so index 0 gives the object name
        // "level-1" and the number 1 on the star.
        Object.Name = $"level-{model.LevelIndex + 1}";
        _levelText.Text = NumberTexts.Of(model.LevelIndex + 1);
        _xpText.Text = NumberTexts.Of(model.XpRequired);
        _xpBadge.Colour = model.Unlocked ? _badgeunlockedColour : _badgeLockedColour;

        // The icon alone tells whether there is a major reward, and here and below it keeps the
        // two cards from showing together. A level with neither icon nor items shows no card at
        // all.
        _minorRewardsLayout.Active = model.MajorRewardIcon == null && model.MinorRewards.Count > 0;
        _minorRewardsBackground.Colour = model.Unlocked ? _minorRewardsUnlockedColour : _minorRewardsLockedColour;
        // Only the pool on the visible card gets the items. The other one keeps what it had, which
        // stays unseen because its card is switched off.
        if (model.MajorRewardIcon == null) _minorRewards.Model = model.MinorRewards;
        else _minorRewardsBesideMajor?.Model = model.MinorRewards;

        _majorRewardsLayout.Active = model.MajorRewardIcon != null;
        _majorRewardsBackground.Colour = model.Unlocked ? _majorRewardsUnlockedColour : _majorRewardsLockedColour;
        _majorRewardsIcon.Sprite = model.MajorRewardIcon;
        _majorRewardsName.Text = model.MajorRewardName ?? "";
        _majorRewardsDescription.Text = model.MajorRewardDescription ?? "";

        // Three items on an unlocked, unclaimed level give true. A level without items gives false
        // even when it is unlocked and unclaimed, so it never offers an empty claim.
        bool toClaim = model is { MinorRewards.Count: > 0, Unlocked: true, Claimed: false };
        _lockedOverlay.Active = !model.Unlocked;
        _unlockedOverlay?.Active = model.Unlocked;
        // Claimed counts only together with Unlocked, so this overlay and the locked one cannot
        // show at once.
        _claimedOverlay.Active = model is { Unlocked: true, Claimed: true };
        // One value drives the button and the highlight of both cards, so a highlighted card is
        // one that can be claimed.
        _button.Object.Active = _minorRewardsBackground.Chosen = _majorRewardsBackground.Chosen = toClaim;
    }
}
